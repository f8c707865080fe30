#pragma once

namespace base
{

// Sine and its kin computed in double precision and rounded once, so that every processor gives the same float.
float Sin(float radians);
float Cos(float radians);
float Tan(float radians);
float Acos(float value);
float Pow(float value, float exponent);
float Exp(float value);
float Log(float value);

/// Half goes to the even neighbour.
double RoundHalfEven(double value);
double RoundHalfEven(double value, int digits);
float RoundHalfEven(float value);
int RoundToInt(float value);
int RoundToInt(double value);

} // namespace base
