/*
 * Turns the text of configuration rows into numbers, image ids and names. A Setting is the id of
 * its row in the starting table, whose text is parsed anew for each lookup, so a reload takes
 * effect at once. The lookups read through g_data, so loadTables() must have run before them.
 */
#include "data/settings.h"

#include <charconv>
#include <cmath>

#include "data/tables.h"

namespace data {
namespace {
constexpr std::size_t kFigures = 6;

const Starting* rowOf(Setting which) { return g_data->starting.find(static_cast<int>(which)); }

// The first group of `size` numbers {least, most, ...} whose range contains the value; empty if there is none.
Ints groupOf(Setting which, std::size_t size, int value) {
    const Starting* row = rowOf(which);
    const Ints all = row ? toIntegers(row->data) : Ints();
    // An incomplete group at the end is left out. `size` must be at least 2, since the first two
    // numbers are the range.
    for (std::size_t i = 0; i + size <= all.size(); i += size)
        if (all[i] <= value && value <= all[i + 1]) return {all.begin() + i, all.begin() + i + size};
    return {};
}
}  // namespace

double setting(Setting which) {
    const Starting* row = rowOf(which);
    double number = 0;
    // from_chars leaves the 0 in place if the text doesn't start with a number, and it ignores
    // what follows one: "12x" gives 12.
    if (row) std::from_chars(row->data.data(), row->data.data() + row->data.size(), number);
    return number;
}

std::optional<int> resourcePlace(int resourceType) {
    const Starting* row = rowOf(Setting::resource_order);
    const Ints order = row ? toIntegers(row->name) : Ints();
    const auto found = std::ranges::find(order, resourceType);
    return found == order.end() ? std::nullopt : std::optional(static_cast<int>(found - order.begin()) + 1);
}

std::vector<SoldierFigure> soldierFigures(int soldiers) {
    constexpr int largest = int(Setting::large_figure_band), smallest = int(Setting::small_figure_band);
    std::vector<SoldierFigure> figures;
    for (int id = largest; id >= smallest && soldiers > 0; --id) {
        const Starting* row = g_data->starting.find(id);
        const Ints band = row ? toIntegers(row->name) : Ints();
        // Skips a band that is absent or incomplete, and keeps a zero out of the divisions below.
        if (band.size() < 2 || band[1] <= 0) continue;
        // A band is {least remainder, soldiers per figure}. With {500, 1000}, 2600 soldiers make 2
        // + 1 figures and leave -400, which ends the loop; 2300 make 2 figures and pass 300 on to
        // the next smaller band.
        const int count = soldiers / band[1] + (soldiers % band[1] >= band[0] ? 1 : 0);
        const std::size_t free = kFigures - figures.size();
        // The ids descend while the enum ascends, so the largest band gives 0, which is `large`.
        // Once six figures stand, `free` is 0 and nothing more is added.
        figures.insert(figures.end(), std::min<std::size_t>(count, free), SoldierFigure(largest - id));
        soldiers -= count * band[1];
    }
    return figures;
}

int rallySeconds(int rallyType) {
    // Types count from 1 and rely on consecutive setting ids: type 3 reads the id two above
    // war_house_masstime1.
    return static_cast<int>(setting(Setting(int(Setting::war_house_masstime1) + rallyType - 1)));
}

int marchStamina(int costKey) { return costKey == 0 ? 0 : static_cast<int>(setting(Setting(costKey))); }

int finishMarchStamina(double distance, bool cityBattle) {
    // Distance 100 gives 66.4 * 0.45, so 29; distance 10 gives 3, which is raised to 5. The city
    // rate is applied after this minimum and rounds down: 29 at a rate of 1.5 becomes 43.
    const int stamina = std::max(static_cast<int>(std::floor(std::pow(distance, 0.911) * 0.45)), 5);
    const double rate = cityBattle ? setting(Setting::energy_cost_rate_castle) : 0;
    return rate > 0 ? static_cast<int>(stamina * rate) : stamina;
}

int sealIcon(int seals) {
    const Ints group = groupOf(Setting::seal_num_show, 3, seals);
    return group.empty() ? 0 : group[2];
}

std::pair<int, int> groundImages(int hallLevel) {
    const Ints group = groupOf(Setting::change_ground, 4, hallLevel);
    return group.empty() ? std::pair(0, 0) : std::pair(group[2], group[3]);
}

std::optional<std::string> errorText(int code, std::string_view language) {
    const Error_code* row = g_data->error_code.find(code);
    // An empty text in the row counts as unknown, just like a code without a row.
    const std::string text = !row ? "" : language == "zhcn" ? row->zhcn : language == "zhtw" ? row->zhtw : "";
    return text.empty() ? std::nullopt : std::optional(text);
}

std::optional<std::string> channelName(std::string_view channelId) {
    // The table is ordered by its own id, so the channel is searched row by row. Ids are compared
    // as text, which makes their leading zeros count.
    for (const Android_Channel& row : g_data->android_channel)
        if (row.channel_id == channelId) return row.channel_name;
    return {};
}

}  // namespace data
