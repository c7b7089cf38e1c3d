#include "engine/password.h"

#include "engine/report.h"

#include <crypt.h>
#include <memory>

std::string digest_password(std::string_view typed)
{
    if (typed.empty()) return "";
    // SHA-256 ("$5$"), repeated 50,000 times so that guessing takes long. Players' files contain the results, so a change of this
    // text would make all their passwords wrong. `crypt_r` refuses very long passwords, so only the start of one counts.
    const auto room = std::make_unique<crypt_data>();
    const std::string_view hashed = crypt_r(std::string(typed.substr(0, 200)).c_str(), "$5$rounds=50000$fenbrook$", room.get());
    if (hashed.starts_with('$')) return std::string(hashed.substr(hashed.rfind('$')));
    report_error("the system can't hash passwords");
    return "";
}
