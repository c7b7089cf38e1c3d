#include "tests/support/saved_values.h"

std::string values_of(const SAVED_GAME &save, const std::string &name)
{
    std::string values;
    save.read_values(name, [&](std::string_view piece) { values += piece; });
    return values;
}

void put_values(SAVED_GAME &save, const std::string &name, std::string_view values)
{
    // The values of the first section are stored in order, those of the others in columns.
    if (name == SAVED_GAME::FIRST_SECTION) return void(save.sections[name] = std::string(values));
    const COLUMN_READER old(save.sections.at(name).open());
    COLUMN_WRITER changed;
    for (size_t column = 0; column < old.column_count(); column++) {
        changed.write(changed.add_column(old.width(column)), values.data(), old.left(column));
        values.remove_prefix(old.left(column));
    }
    save.sections[name] = changed.take_data();
}
