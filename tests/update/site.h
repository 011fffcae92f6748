#pragma once
#include <gtest/gtest.h>

#include <filesystem>
#include <nlohmann/json.hpp>

#include "tests/play/person.h"
#include "update/Updater.h"

using Files = std::map<std::string, std::string>;

std::string zipped(const Files& files, unsigned mode = 0100644);

// A device with a small package of version 2.1.0.0, its player, and the web server with the updates.
class Site : public Person {
public:
    explicit Site(const Files& packaged, const update::UpdateRules& rules = update::currentRules);
    ~Site() override;

    // A name "res/a.zip/a/b" is the file "a/b" in that archive. `change` may spoil the list.
    void publish(const std::string& version, const Files& files,
                 const std::function<void(nlohmann::json& list)>& change = {});
    void configure(const std::string& key, const std::string& value);
    std::string& served(std::string_view beginning);

    Site& start(double seconds = 2);  // ends the updater that was running
    Site& wait(double seconds) override;
    bool entered() const { return ended_ && updater->entersGame(); }
    bool left() const { return ended_ && !updater->entersGame(); }

    Files content() const;                    // the files below "res/t/" as the game would read them
    long asked(std::string_view part) const;  // number of requests since the start whose address holds `part`
    std::filesystem::path cache() const;

    const std::filesystem::path folder;
    Files web;
    std::vector<std::string> requests;
    std::function<bool(const std::string&address)> fails, drips;
    std::unique_ptr<update::Updater> updater;

private:
    update::UpdateRules rules_;
    bool ended_ = false;
};
