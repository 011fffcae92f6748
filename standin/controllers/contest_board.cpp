// The board walk and its card game.
#include "data/tables.h"
#include "standin/activities.h"
#include "standin/contests.h"
#include "standin/controllers.h"
#include "standin/post.h"
#include "standin/records.h"
#include "standin/rules.h"

namespace standin {
namespace {

// Moves the player around a board by die, where a square either gives a drop or starts a card
// game. boardOf holds the position, the free throws and draw_card_id, which is nonzero while a
// game runs and blocks playerGo until quitDrawCard. A game goes from beginCards over startDrawCard
// to playerDraw, which keeps the turned cards in PlayerDrawCard and the multiplier in
// hidden["cardTimes"].
constexpr int throwCosts = 1000, freeEachDay = 3, cards = 9;

int lordLevel(Call& call) { return static_cast<int>(std::clamp(numberIn(call.player["Player"], "level"), 1LL, 50LL)); }

Json& boardOf(Call& call) {
    Json& board = call.change("PlayerLotteryInfo");
    if (!board.is_object()) board = Json::object();
    // The first use of a day sets the free throws to 3, so unused ones don't add up. The position
    // is raised to at least 1, because playerGo looks up square - 1.
    if (numberIn(board, "last_date") < lastMidnight(call.now))
        board.update({{"last_date", call.now},
                      {"free_times", freeEachDay},
                      {"current_position", std::max(1LL, numberIn(board, "current_position"))}});
    return board;
}

void spend(Json& board, const char* field, long long amount) {
    if (numberIn(board, field) < amount) throw Refused{noItem};
    board[field] = numberIn(board, field) - amount;
}

void checkPlayerLotteryInfo(Call& call) {
    // Runs before the answer is read, so that it shows the new day's throws. Players who don't see
    // activities get no board made for them.
    if (seesActivities(call.player)) boardOf(call);
    call.data = {{"PlayerLotteryInfo", call.player.blocks.value("PlayerLotteryInfo", Json::object())},
                 {"PlayerDrawCard", call.player.blocks.value("PlayerDrawCard", Json::object())}};
}

// One of the things that a drop holds, chosen by their weights.
Drops drawFrom(Call& call, int dropId) {
    const data::Drop* drop = g_data->drop.find(dropId);
    int weights = 0;
    if (drop)
        for (const data::DropEntry& entry : drop->drop_data) weights += entry.weight;
    if (weights <= 0) return {};
    // With weights 3 and 7, the numbers 0 to 2 take the first entry and 3 to 9 the second. An
    // unknown drop or one without weight has already returned empty.
    int drawn = throwDie(call.player, weights);
    for (const data::DropEntry& entry : drop->drop_data)
        if ((drawn -= entry.weight) < 0) return {{entry.type, entry.id, entry.num}};
    return {};
}

int beginCards(Call& call) {
    std::vector<int> chests;
    // A chest_id is added once for each row that fits the lord's level, so one with more rows is
    // drawn more often.
    for (const data::Chest& row : g_data->chest)
        if (row.lv_min <= lordLevel(call) && lordLevel(call) <= row.lv_max) chests.push_back(row.chest_id);
    const int chest = chests.at(throwDie(call.player, static_cast<int>(chests.size())));
    call.change("PlayerDrawCard") = {{"chest_type_id", chest}, {"is_start", 0}, {"data", Json::object()}};
    boardOf(call)["draw_card_id"] = chest;
    call.player.hidden["cardTimes"] = 1;
    return chest;
}

void playerGo(Call& call) {
    constexpr int fork = 3, shortCut = 15, shortCutEnds = 16, rejoins = 10;
    openRound(call);
    Json& board = boardOf(call);
    if (numberIn(board, "draw_card_id") != 0) throw Refused{atWork};
    // Free throws are used up before coins. spend refuses before the player moves.
    numberIn(board, "free_times") > 0 ? spend(board, "free_times", 1) : spend(board, "coin_num", throwCosts);

    const auto squares = data::wheelBoard(lordLevel(call));
    const int pips = throwDie(call.player, 6) + 1;
    int square = static_cast<int>(numberIn(board, "current_position"));
    // The short cut opens only to a throw that begins on square 3. Passing over 3 follows the
    // normal path, and from 16 the next step leads to 10.
    for (int step = 0; step < pips; ++step)
        square = step == 0 && square == fork ? shortCut
                 : square == shortCutEnds    ? rejoins
                                             : squares.at(square - 1)->next_grid_id;
    board["current_position"] = square;

    call.data = {{"randP", std::to_string(pips)}, {"endPosition", square}};
    if (const int drop = squares.at(square - 1)->drop; drop != 0) {
        const Drops won = drawFrom(call, drop);
        for (const data::DropTriple& prize : won) give(call, prize);
        call.data["drop"] = asRecords(won);
    } else {
        call.data["drop"] = {{"drawCardTypeId", beginCards(call)}};
    }
}

Json& gameOf(Call& call) {
    if (numberIn(boardOf(call), "draw_card_id") == 0) throw Refused{nothingRuns};
    return call.change("PlayerDrawCard");
}

// A card is chosen when it is turned. A critical card multiplies the next award.
void playerDraw(Call& call) {
    Json& game = gameOf(call);
    Json& open = game["data"];
    const long long position = call.number("position");
    if (numberIn(game, "is_start") == 0 || position < 1 || position > cards) throw Refused{badRequest};
    if (open.contains(std::to_string(position))) throw Refused{alreadyTaken};
    // Cards turned earlier in this game are taken out, so none comes up twice.
    auto left = data::cardsOf(static_cast<int>(numberIn(game, "chest_type_id")));
    std::erase_if(left,
                  [&](const data::Chest* row) { return std::count(open.begin(), open.end(), Json(row->id)) > 0; });
    if (left.empty()) throw Refused{nothingToTake};
    // The first card is free, then the price doubles: 1, 2, 4 and so on, up to 128 jade for the
    // ninth. The refusals above come first, so they cost nothing.
    spend(boardOf(call), "jade_num", open.empty() ? 0 : 1 << (open.size() - 1));

    int weights = 0;
    for (const data::Chest* row : left) weights += row->weight;
    // If all weights are 0, the die still has one side and the last card stays chosen. Once drawn
    // is negative, the loop changes nothing more.
    int drawn = throwDie(call.player, std::max(weights, 1));
    const data::Chest* card = left.back();
    for (const data::Chest* row : left)
        if (drawn >= 0 && (drawn -= row->weight) < 0) card = row;
    open[std::to_string(position)] = card->id;

    const int times = static_cast<int>(std::max(1LL, numberIn(call.player.hidden, "cardTimes")));
    // For type 1 the value is a drop and the multiplier returns to 1. For other cards the value is
    // a factor, so a 2 and then a 3 make the next award count 6 times.
    call.player.hidden["cardTimes"] = card->type == 1 ? 1 : times * card->value;
    if (card->type == 1) {
        const data::DropEntry& prize = g_data->drop.find(card->value)->drop_data.front();
        const data::DropTriple won{prize.type, prize.id, prize.num * times};
        give(call, won);
        if (times > 1) {
            boastOfCards(call, card->value, times);
            if (const std::string words = listed(asTriples({won})); !words.empty())
                proclaim(call, "鸿运当头，这张牌共得" + words + "！");  // the card itself shows the single reward
        }
    }
    call.data = {{"chest", {{"id", card->id}}}, {"times", card->type == 1 ? times : 1}};
}

void quitDrawCard(Call& call) {
    // gameOf refuses when no game runs. Setting draw_card_id to 0 afterwards lets playerGo work
    // again.
    gameOf(call) = {{"chest_type_id", 1}, {"is_start", 0}, {"data", Json::object()}};
    boardOf(call)["draw_card_id"] = 0;
}

}  // namespace

void addLottery(Methods& methods) {
    methods["Lottery/checkPlayerLotteryInfo"] = checkPlayerLotteryInfo;
    methods["Lottery/playerGo"] = playerGo;
    methods["Lottery/startDrawCard"] = [](Call& call) { gameOf(call)["is_start"] = 1; };
    methods["Lottery/playerDraw"] = playerDraw;
    methods["Lottery/quitDrawCard"] = quitDrawCard;
}

}  // namespace standin
