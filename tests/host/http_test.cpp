#include "host/http.h"

#include <gtest/gtest.h>

#include "host/clock.h"
#include "host/deflate.h"
#include "tests/host/loopback.h"

namespace http_test {

namespace http = host::http;
using http::Answer;
using http::Post;

std::string page(std::string_view body, std::string_view status = "200 OK", std::size_t claimed = 0) {
    return "HTTP/1.1 " + std::string(status) +
           "\r\nContent-Length: " + std::to_string(claimed ? claimed : body.size()) + "\r\n\r\n" + std::string(body);
}

// A web server whose answer depends on the path.
void serve(Loopback::Peer& peer) {
    for (std::string head; (head = peer.readTo("\r\n\r\n")).ends_with("\r\n\r\n");) {
        const auto length = head.find("Content-Length: ");
        const std::string body = length == head.npos ? "" : peer.read(std::stoul(head.substr(length + 16)));
        const std::string path = head.substr(head.find('/'), head.find(" HTTP") - head.find('/'));
        if (path == "/echo") {
            peer.write(page(body));
        } else if (path == "/packed") {
            EXPECT_NE(head.find("application/zlib"), head.npos);
            peer.write(page(host::deflated(host::inflated(body, body.size() * 2000).value_or("not packed"))));
        } else if (path == "/slow") {
            host::clock::sleep(0.08);
            peer.write(page("slow"));
        } else if (path == "/missing") {
            peer.write(page("not here", "404 Not Found"));
        } else if (path == "/half") {
            peer.write(page("half", "200 OK", 1000));
            return;
        } else if (path == "/stalls") {
            peer.write(page("half", "200 OK", 1000));
            peer.waitForTheEnd();
        } else if (path == "/silent") {
            peer.waitForTheEnd();
        } else if (path == "/endless") {
            peer.write("HTTP/1.1 200 OK\r\n\r\n");
            while (peer.write(std::string(1 << 16, 'x'))) {
            }
        } else {
            return;  // closes the connection without an answer
        }
    }
}

struct Http : testing::Test {
    ~Http() override {
        http::discardAll();
        http::setWaiting(nullptr);
        http::playNetwork(nullptr);
        host::clock::release();
    }
    Loopback server{serve};
};

// The server may have carried out what it has read, though the connection ends without an answer.
TEST_F(Http, NeverSendsAPostAgainByItself) {
    std::atomic<int> orders = 0;
    Loopback shop([&](Loopback::Peer& peer) {
        for (std::string head; (head = peer.readTo("\r\n\r\n")).ends_with("\r\n\r\n");) {
            peer.read(std::stoul(head.substr(head.find("Content-Length: ") + 16)));
            if (head.starts_with("POST /order")) return void(++orders);
            peer.write(page("welcome"));
        }
    });
    for (const char* body : {"json={}", ""}) {
        SCOPED_TRACE(body);
        const Post enter{.address = shop.address("/enter"), .body = body};
        const Post order{.address = shop.address("/order"), .body = body};
        orders = 0;
        EXPECT_TRUE(http::ask(enter).ok);
        EXPECT_FALSE(http::ask(order).ok);
        EXPECT_EQ(orders, 1);
        for (const Post& post : {enter, order}) {
            http::post(post, [&](const Answer& answer) { EXPECT_EQ(answer.ok, post.address == enter.address); });
            deliverAll();
        }
        EXPECT_EQ(orders, 2);
    }
}

TEST_F(Http, AsksOverOneKeptConnectionWhileTheWindowStaysAlive) {
    int waited = 0;
    http::setWaiting([&] { ++waited; });
    const std::string body = "json={\"name\":\"\xE8\xB5\xB5\"}@" + std::string(2 << 20, 'x');
    EXPECT_EQ(http::ask({.address = server.address("/echo"), .body = body}).text, body);
    const Answer answer = http::ask({.address = server.address("/slow"), .body = "json={}"});
    EXPECT_TRUE(answer.ok);
    EXPECT_EQ(answer.status, 200);
    EXPECT_EQ(answer.text, "slow");
    EXPECT_TRUE(http::ask({.address = server.address("/echo"), .get = true}).ok);
    EXPECT_GE(waited, 3);
    EXPECT_EQ(server.connections, 1);
}

TEST_F(Http, EndsEveryMisbehaviourInAnError) {
    struct Case {
        const char *path, *failure;
        int status;
        double patience = 30;  // seconds; a short time for answers that never end
    };
    const Case cases[] = {{"/missing", "status 404", 404},
                          {"/close", "", 0},
                          {"/half", "", 200},
                          {"/stalls", "timed out", 200, 2},
                          {"/silent", "timed out", 0, 0.5},
                          {"/endless", "the answer is too long", 200}};
    int answered = 0;
    for (const Case& wrong : cases) {
        const Post post{.address = server.address(wrong.path), .totalSeconds = wrong.patience, .mostBytes = 1 << 18};
        const auto check = [wrong, &answered](const Answer& answer) {
            SCOPED_TRACE(wrong.path);
            ++answered;
            EXPECT_FALSE(answer.ok);
            EXPECT_EQ(answer.status, wrong.status);
            EXPECT_NE(answer.failure, "");
            EXPECT_TRUE(answer.failure.starts_with(wrong.failure)) << answer.failure;
        };
        check(http::ask(post));
        http::post(post, check);
    }
    deliverAll();
    EXPECT_EQ(answered, 12);
    EXPECT_FALSE(http::ask({.address = "http://127.0.0.1:1/"}).ok);
    EXPECT_FALSE(http::ask({.address = "file:///etc/hostname", .get = true}).ok);
}

TEST_F(Http, PacksMessagesForAServerThatWantsIt) {
    const std::string text = "json={}" + std::string(1 << 20, 'x');
    Post post{.address = server.address("/packed"), .body = text, .packed = true};
    EXPECT_EQ(http::ask(post).text, text);
    post.mostBytes = text.size() - 1;
    EXPECT_FALSE(http::ask(post).ok) << "the limit holds for the text";
    post.address = server.address("/slow");
    EXPECT_FALSE(http::ask(post).ok) << "an answer in plain text";
}

TEST_F(Http, HandsOverAnswersBetweenFramesOnly) {
    std::vector<std::string> got;
    const auto note = [&](const Answer& answer) { got.push_back(answer.text); };
    http::setWaiting([] { http::deliver(); });
    http::post({.address = server.address("/echo"), .body = "one"}, note);
    http::ask({.address = server.address("/slow")});
    EXPECT_TRUE(got.empty());
    deliverAll();
    EXPECT_EQ(got, std::vector<std::string>{"one"});

    // The first answer drops all other requests and waits for a new one.
    for (int i = 0; i < 3; ++i)
        http::post({.address = server.address("/echo"), .body = "two"}, [&](const Answer& answer) {
            http::discardAll();
            got.push_back(answer.text + http::ask({.address = server.address("/echo"), .body = "three"}).text);
        });
    deliverAll();
    host::clock::sleep(0.05);
    http::deliver();
    EXPECT_EQ(got, (std::vector<std::string>{"one", "twothree"}));
}

TEST_F(Http, PlaysTheNetworkByTheClock) {
    host::clock::takeOver(1000);
    http::playNetwork([](const Post& post) {
        return http::Played{{.ok = true, .text = post.body, .status = 200}, std::stod(post.body)};
    });
    std::string order;
    const auto note = [&](const Answer& answer) { order += (answer.ok ? answer.text : answer.failure) + ";"; };
    for (const char* seconds : {"3", "1", "50"}) http::post({.body = seconds}, note);

    EXPECT_EQ(http::ask({.body = "2"}).text, "2");
    EXPECT_EQ(host::clock::seconds(), 1002);
    EXPECT_EQ(order, "");
    http::deliver();
    EXPECT_EQ(order, "1;");
    EXPECT_FALSE(http::ask({.body = "30"}).ok);  // fails after 12 seconds
    EXPECT_EQ(host::clock::seconds(), 1014);
    http::deliver();
    EXPECT_EQ(order, "1;3;timed out;");
}

}  // namespace http_test
