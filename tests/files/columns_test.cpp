#include "engine/files/columns.h"

#include <gtest/gtest.h>

TEST(Columns, ValuesComeBackAndACutColumnIsRefused)
{
    constexpr size_t WIDTH = 7, SIZE = WIDTH * 2'900'000; // more than is unpacked at once
    std::string large(SIZE, 'a'), small = "short", read(SIZE, '\0');
    for (size_t at = 0; at < SIZE; at += 5) large[at] = char(at * at >> 8);

    COLUMN_WRITER writer;
    writer.add_column(1);
    writer.add_column(WIDTH);
    writer.add_column(4); // a column without values is not stored
    writer.write(0, small.data(), 2);
    for (size_t at = 0; at < SIZE; at += SIZE / 100) writer.write(1, large.data() + at, SIZE / 100);
    writer.write(0, small.data() + 2, 3);
    const std::string packed = writer.take_data();

    COLUMN_READER reader(packed);
    ASSERT_EQ(reader.column_count(), 2u);
    EXPECT_EQ(reader.left(1), SIZE);
    for (size_t at = 0; at < SIZE; at += SIZE / 50) ASSERT_TRUE(reader.read(1, read.data() + at, SIZE / 50));
    EXPECT_TRUE(read == large);
    EXPECT_FALSE(reader.read(1, read.data(), 1));
    EXPECT_TRUE(reader.read(0, small.data(), 5));
    EXPECT_EQ(small, "short");

    for (const size_t length : {size_t(3), packed.size() / 2, packed.size() - 1})
        EXPECT_EQ(COLUMN_READER(std::string_view(packed).substr(0, length)).column_count(), 0u) << length;
    std::string changed = packed;
    changed[changed.size() / 2] ^= 1;
    COLUMN_READER damaged(changed);
    EXPECT_FALSE(damaged.read(1, read.data(), SIZE));
}
