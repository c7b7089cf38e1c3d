// An error report fails the test in which it is made, unless the test expects it.
#pragma once

#include <string>

/// Returns the number of reports since the test began or since the last call. These reports no longer fail the test.
int take_error_reports();
/// The text of the last system message box. Empty if there was none.
std::string last_box_text();
