#include "tests/support/translations.h"

#include "engine/files/file.h"

#include <gtest/gtest.h>

#include <cstdlib>

void copy_world_tables()
{
    const std::string tables = "'" + program_folder() + "/../../world'";
    ASSERT_EQ(std::system(("cp -r " + tables + " tables && rm -rf tables/languages && mkdir tables/languages").c_str()), 0);
}

bool build_world(const std::string &arguments)
{
    return std::system(("'" + program_folder() + "/build_world' " + arguments + " 2> errors").c_str()) == 0;
}
