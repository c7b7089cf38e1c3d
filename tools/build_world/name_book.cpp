#include "tools/build_world/name_book.h"

namespace builder {

namespace {

/// After this many attempts a name may be used twice, because some nations have few names.
constexpr int DRAWS_FOR_A_NEW_NAME = 12;

template <class T> void add_name(RECORDS<T> &table, std::vector<int> &list, const ROW &row, const NATION &nation)
{
    T &name = table.add();
    row.copy("name", name.text);
    name.nation = nation.id;
    name.weight = row.number("weight");
    // Fashion makes frequent first names even more frequent than their weight says.
    const int copies = std::is_same_v<T, FIRST_NAME> ? name.weight * (name.weight + 1) / 2 : name.weight;
    list.insert(list.end(), copies, int(name.id));
}

} // namespace

NAME_BOOK::NAME_BOOK(WORLD &world) : world_(world), lists_(world.nations.size())
{
    // The first common name must be the empty one, which everybody without a common name has.
    world.common_names.add().nation = -1;

    const std::vector<std::string> files = list_files(world.tables + "/names");
    for (const NATION &nation : world.nations)
        if (std::ranges::binary_search(files, file_of_nation(nation.name))) read_lists(nation, nation);
    read_customs();
    for (const std::string &line : read_lines(world.tables + "/famous_names.txt"))
        if (!line.starts_with('#'))
            for (const std::string &name : split(line, ';')) famous_.insert(name);
}

void NAME_BOOK::read_lists(const NATION &nation, const NATION &source)
{
    LISTS &lists = lists_[nation.id];
    for (const ROW &row : world_.read("names/" + file_of_nation(source.name))) {
        const std::string &kind = row.text("kind");
        if (kind == "first") add_name(world_.first_names, lists.first, row, nation);
        else if (kind == "second") add_name(world_.second_names, lists.second, row, nation);
        else if (kind != "common") row.fail("unknown kind of name");
        else if (nation.id == source.id) add_name(world_.common_names, lists.common, row, nation);
    }
}

void NAME_BOOK::read_customs()
{
    for (const ROW &row : world_.read("naming.tsv")) {
        const ref<NATION> lender = world_.nations.named_in(row, "nation");
        LISTS &own = lists_[lender.number()];
        own.common_share = row.real("common_names") / 100;
        for (const std::string &name : row.list("lends_to")) {
            const ref<NATION> borrower = world_.nations.find(row, name);
            read_lists(world_.nations[borrower], world_.nations[lender]);
            lists_[borrower.number()].common = own.common;
            lists_[borrower.number()].common_share = own.common_share;
        }
    }
    for (const NATION &nation : world_.nations)
        if (lists_[nation.id].first.empty() || lists_[nation.id].second.empty())
            throw std::runtime_error(std::string(nation.name) + " has no names and borrows none in naming.tsv");
}

NAME_BOOK::PAIR NAME_BOOK::draw_pair(const LISTS &lists, ref<CLUB> club, DICE &dice)
{
    for (int draw = 0;; draw++) {
        const FIRST_NAME &first = world_.first_names.at(dice.one_of(lists.first));
        const SECOND_NAME &second = world_.second_names.at(dice.one_of(lists.second));
        const std::string full = std::string(first.text) + " " + second.text;
        if (famous_.contains(full) || std::string(first.text) == second.text) continue;
        const std::pair<int, std::string> at_club(club.number(), second.text);
        if (draw < DRAWS_FOR_A_NEW_NAME && (given_.contains(full) || called_at_club_.contains(at_club))) continue;
        given_.insert(full);
        if (is_set(club)) called_at_club_.insert(at_club);
        return {link_to(first), link_to(second)};
    }
}

ref<COMMON_NAME> NAME_BOOK::draw_common_name(const LISTS &lists, ref<CLUB> club, DICE &dice)
{
    if (!lists.common.empty() && dice.chance(lists.common_share)) {
        const COMMON_NAME &name = world_.common_names.at(dice.one_of(lists.common));
        if (!famous_.contains(name.text) && called_at_club_.emplace(club.number(), name.text).second) return link_to(name);
    }
    return link_to(world_.common_names.front());
}

void NAME_BOOK::name(STAFF &person, ref<NATION> nation, DICE &dice)
{
    const LISTS &lists = lists_[nation.number()];
    // A club and its reserve side share their players.
    const ref<CLUB> senior = is_set(person.club) ? world_.clubs[person.club].senior : ref<CLUB>();
    const ref<CLUB> club = is_set(senior) ? senior : person.club;
    const PAIR pair = draw_pair(lists, club, dice);
    person.first_name = pair.first;
    person.second_name = pair.second;
    person.common_name = is_set(person.player) ? draw_common_name(lists, club, dice) : link_to(world_.common_names.front());
}

void NAME_BOOK::name(OFFICIAL &official, DICE &dice)
{
    const PAIR pair = draw_pair(lists_[official.nation.number()], {}, dice);
    official.first_name = pair.first;
    official.second_name = pair.second;
}

} // namespace builder
