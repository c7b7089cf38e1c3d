#include "engine/password.h"

#include "engine/report.h"

#include <crypt.h>
#include <memory>

std::string digest_password(std::string_view typed)
{
    if (typed.empty()) return "";
    const auto room = std::make_unique<crypt_data>();
    const std::string_view hashed = crypt_r(std::string(typed.substr(0, 200)).c_str(), "$5$rounds=50000$fenbrook$", room.get());
    if (hashed.starts_with('$')) return std::string(hashed.substr(hashed.rfind('$')));
    report_error("the system can't hash passwords");
    return "";
}
