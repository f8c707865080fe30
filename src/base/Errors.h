#pragma once

#include <stdexcept>
#include <string>

namespace base
{

/// Root of the errors that the game raises and callers may tell apart by name.
class Error : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

class InvalidCastError : public Error
{
public:
    using Error::Error;
};

class OverflowError : public Error
{
public:
    using Error::Error;
};

/// A text does not have the form that reading or formatting it needs.
class FormatError : public Error
{
public:
    using Error::Error;
};

class ArgumentError : public Error
{
public:
    using Error::Error;
};

/// An index or value lies outside what the callee accepts.
class OutOfRangeError : public ArgumentError
{
public:
    using ArgumentError::ArgumentError;
};

class InvalidOperationError : public Error
{
public:
    using Error::Error;
};

class DuplicateKeyError : public ArgumentError
{
public:
    using ArgumentError::ArgumentError;
};

class KeyNotFoundError : public Error
{
public:
    using Error::Error;
};

class NotSupportedError : public Error
{
public:
    using Error::Error;
};

class NotImplementedError : public Error
{
public:
    using Error::Error;
};

/// Something was asked of an object that is missing or was destroyed.
class NullReferenceError : public Error
{
public:
    using Error::Error;
};

} // namespace base
