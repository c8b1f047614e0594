#pragma once

#include "engine/core/moment.h"

#include <filesystem>
#include <stdexcept>
#include <string>
#include <vector>

#include <nlohmann/json.hpp>

namespace program::ledger {

using Json = nlohmann::json;

// A phone in a process of its own, since a game is alone in its process. Several may share their servers'
// folder, for they act by turns: a phone's time passes only while it carries out an order, and first catches
// up with the others'.
class Phone {
public:
    // `servers` is the folder that it shares.
    Phone(std::string name, std::filesystem::path data, const std::filesystem::path& servers);
    Phone(const Phone&) = delete;
    ~Phone() { Kill(); }

    const std::string& Name() const { return name; }
    bool IsOn() const { return process > 0; }
    // With that many levels cleared, if it is new.
    void SwitchOn(engine::Moment now, int seed, int cleared, const std::vector<std::string>& settings = {},
                  const Json& markers = {});
    // What can be seen on it afterwards (see Life::Look), or {"off": why}: an order may kill the game, or end
    // it (Life::End). Where it wasn't meant to, there is {"crash": how} too.
    Json Do(Json order);
    void Kill();

    // What the phone's own backup holds of the game, while that is closed; the phone itself is no part of it.
    // Real ones mostly leave out the keys.
    enum class Keys { Without, With };
    void KeepBackup(const std::filesystem::path& folder) const;
    void Restore(const std::filesystem::path& folder, Keys keys);

    // Since it was last on, as it has seen it.
    engine::Moment Now() const { return now; }

private:
    Json Listen();
    // Once the process has gone without an answer.
    Json SeeEnd();
    int Wait();

    std::string name;
    std::filesystem::path data;
    engine::Moment now;
    int process = 0, orders = -1, answers = -1;
};

// The phone's side: carries out orders until it is ended. `markers` are for its LastingGoods.
[[noreturn]] void LiveInPhone(int orders, int answers, const std::vector<std::string>& arguments,
                              const Json& markers);

}  // namespace program::ledger
