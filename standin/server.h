#pragma once
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "standin/ledger.h"

// Plays the five servers that the client talks to, for `./play` and for tests. Its core is serve(): a request and the
// time go in, the answer comes out. programs/standin puts it behind sockets.
namespace standin {

struct Request {
    std::string path;  // "/build/lvUp"
    std::string query;
    std::string body;
};

struct Answer {
    std::string text;
    double late = 0;   // seconds until it is sent
    bool cut = false;  // the connection breaks before the answer is whole
    int status = 200;
};

// An account's data on one server: its blocks by name, as the client gets them.
struct Player {
    long long id = 0;
    Ledger blocks;
    Ledger hidden;  // data that the client never gets

    Json& operator[](const char* block) { return blocks[block]; }

    // Begins anew to note changes, which hasChanged() reads and undo() takes back.
    void takeNotes(bool on) {
        blocks.takeNotes(on);
        hidden.takeNotes(on);
    }
    bool hasChanged() const { return blocks.hasChanged() || hidden.hasChanged(); }
    void undo() {
        blocks.undo();
        hidden.undo();
    }
};

class World;

// A request of a player while it is being answered.
struct Call {
    World& world;
    Player& player;
    const Json& fields;
    std::int64_t now;

    Json data = nullptr;               // the method's own result
    std::vector<std::string> touched;  // blocks that go out with the answer
    bool bagFills = false;             // something new lies in the player's bag

    // Marks a block as changed and returns it.
    Json& change(const char* block) {
        touched.emplace_back(block);
        return player[block];
    }
    long long number(const char* field, long long otherwise = 0) const;
    std::string text(const char* field) const;
};

// Thrown by a method that refuses. The code is one of the error_code table.
struct Refused {
    int code;
};

using Method = void (*)(Call&);
// Methods by name, spelt as in the requests. Each controller's file adds its own.
using Methods = std::map<std::string, Method, std::less<>>;

class World {
public:
    // Stores the players in this folder, a file for each account and server. With "" they stay in memory.
    explicit World(std::string folder = "");

    Answer serve(const Request& request, double now);
    // Lets time pass without a request. Call it each second.
    void tick(std::int64_t now);

    // The player behind a request's uuid, made at the first request. On all servers but the first the uuid begins with
    // the server: "s2/88001_qirv".
    Player& playerOf(const std::string& uuid, std::int64_t now);
    Player* findPlayer(long long id);
    void save(const std::string& uuid);
    void saveShared();

    // Runs another method for the same player, as a batched request does.
    Json run(std::string_view method, const Json& fields, Call& outer);

    // ---- messages that the server sends by itself, over the push channel
    struct Push {
        long long player;
        int message;
        Json body;
    };
    // Queues a push. Its `type` says what it is.
    void push(long long player, Json body);
    // Tells the player when something new lies in the bag.
    void tellOfTheBag(const Call& call);
    std::vector<Push> takePushes();
    // Answers a message on the push channel, or returns nothing. `line` is the id of the player who has logged in on
    // the connection, 0 before.
    std::optional<Push> answerPush(long long& line, int message, const Json& body, std::int64_t now);

    // ---- faults on purpose, for the next `times` requests whose path contains `path`
    struct Mischief {
        std::string path;
        int times = 1;
        enum Kind { late, cut, notJson, noCode, textCode, code, missingBlock, empty, status } kind = late;
        double seconds = 30;  // for `late`
        int number = 0;       // for `code` and `status`
        std::string block;    // for `missingBlock`
    };
    void misbehave(Mischief mischief) { mischief_.push_back(std::move(mischief)); }

    // The latest and the first request of a method, and their number, so that tests can look at what was asked.
    const Json& last(std::string_view method) const;
    const Json& first(std::string_view method) const;
    int count(std::string_view method) const;

    // A test's own answers by lower-case method. They replace the stand-in's.
    std::map<std::string, std::function<void(Call&)>, std::less<>> answers;

    std::map<std::string, Player> players;  // by uuid
    Json shared = Json::object();           // data that belongs to all players
    bool accountsBeginGrown = false;        // new accounts are mid-game ones
    bool onlyNewServers = false;            // a player without a lord is offered only the newest servers
    bool packsMessages = false;             // requests and answers travel compressed; the sockets do that
    // The addresses that the list of servers names.
    std::string address = "http://127.0.0.1:7451", netAddress = "http://127.0.0.1:7452";

private:
    // `method` is in lower case. False for an unknown one.
    bool answer(const std::string& method, Call& call);
    Answer game(std::string path, const Request& request, std::int64_t now);
    void tick(const std::string& uuid, Player& player, std::int64_t now);
    void load();
    // Saves the player if anything has changed since the last time, also by what others did.
    void keep(const std::string& uuid, Player& player);
    std::optional<Mischief> nextMischief(const std::string& path);

    std::string folder_;
    std::vector<Push> pushes_;
    std::map<std::string, std::set<std::string>> owed_;  // by uuid: blocks that changed since the last answer
    std::vector<Mischief> mischief_;
    struct Asked {
        Json first, last;
        int count = 0;

        void add(const Json& fields) {
            if (count++ == 0) first = fields;
            last = fields;
        }
    };
    std::map<std::string, Asked, std::less<>> asked_;
};

// ---- the other servers
Answer accountPlatform(World& world, const Request& request, std::int64_t now);
Answer loginServer(World& world, const Request& request, std::int64_t now);

// A player as the server makes it for a new account.
void makeNewPlayer(Player& player, std::int64_t now);
// A mid-game account with something in every block.
void makeGrownPlayer(Player& player, std::int64_t now);

std::string lowered(std::string_view text);

}  // namespace standin
