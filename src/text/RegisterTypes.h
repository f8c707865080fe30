/*
 * Declares the call that registers the text types with the engine.
 */
#pragma once

void RegisterTextTypes();
