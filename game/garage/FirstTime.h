#pragma once
#include <string>

/// Answers whether that happens for the first time with this player; the preference of that key keeps it.
bool FirstTime(const std::string& key);
/// Tells the analytics of it the first time, by the same name.
void ReportFirstTime(const std::string& key);
