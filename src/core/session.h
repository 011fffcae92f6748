#pragma once
#include <string>

// The player's identity and server. The login fills it; requests and the push channel read it.
struct Session {
    std::string serverHost;        // the game server's address, known once a server is chosen
    std::string netHost;           // address of the push channel: "http://" host ":" port
    std::string platformUid;       // id of the account; empty before a login
    std::string channel = "qirv";  // channel through which the account logged in
    std::string loginHashCode;     // from the game server's check of the player
    std::string loginUserCode;     // only with a login by user code
    bool packsMessages = false;    // requests to the game server and its answers travel compressed
};

inline Session* g_session = nullptr;
