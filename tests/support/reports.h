// An error report fails the test in which it is made, unless the test expects it.
#pragma once

#include <string>

/// How many reports were made since the test began, or since the last call. They are then forgiven.
int take_error_reports();
/// The text of the last system box; empty for none.
std::string last_box_text();
