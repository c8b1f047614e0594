#pragma once

#include "backend/team/chat_service.h"
#include "engine/core/random.h"

#include <functional>
#include <set>
#include <span>

namespace backend {

// Makes the made-up players act, in the rooms where a real one is: they greet, chat, ask for lives and send
// some, answer requests to join, and come to a team that a player leads.
class Teammates {
public:
    Teammates(ChatService& chat, uint64_t seed) : chat(chat), random(seed) {}

    // When a player enters. A team that has been there for long doesn't begin with an empty chat.
    void PrepareRoom(const std::string& teamId, engine::Moment now);
    void Hear(const Json& message, engine::Moment now);
    void Live(engine::Moment now, const std::set<std::string>& rooms);

private:
    // The made-up members, in any order.
    std::vector<ChatAuthor> Company(const std::string& teamId);
    void Plan(engine::Moment now, int fromSeconds, int toSeconds, std::function<void()> deed);
    bool OneIn(int cases) { return random.Next(0, cases) == 0; }

    void SayOneOf(const std::string& teamId, std::span<const std::string_view> lines);
    void AskForLives(const std::string& teamId);
    void PlanLives(const std::string& teamId, const std::string& userId, engine::Moment now);
    void AnswerRequest(const std::string& teamId, const ChatAuthor& applicant);
    void PassTime(const std::string& teamId);
    // False when the team doesn't look for anybody.
    bool SendNewcomer(const std::string& teamId);

    ChatService& chat;
    engine::Random random;
    std::multimap<engine::Moment, std::function<void()>> plans;
    std::set<std::string> preparedRooms;
    std::map<std::string, engine::Moment> nextPastime;  // by team
};

}  // namespace backend
