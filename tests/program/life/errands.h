#pragma once

#include "life/player.h"

// What a player sets out to do. Each begins and ends at the calm home, and has the diary check what came of
// it.
namespace program::life::errands {

int ClearedLevels();

// -- levels

void LoseOnce(Player& player);
// He pays for lives when they run out.
void PlayUpTo(Player& player, int level);
void UseBoosters(Player& player);
void PlayOnForCoins(Player& player);
void PlayOnForAVideo(Player& player);
void RunOutOfLives(Player& player);
void TakeALifeFromTheInbox(Player& player);

// -- the home

// Every icon, the inbox and the stars; and he builds what he can pay for.
void LookAround(Player& player);
void BuyCoins(Player& player);
void BuyBeginnerBundle(Player& player);
void BreakPiggyBank(Player& player);
void ActivatePass(Player& player);
// A lost level, all that the home has, and a minute away: it leaves the player where he was.
void DoTheRounds(Player& player);

// -- other people

void JoinTeam(Player& player);
void ChatWithTeam(Player& player);
void ReadLeaderboard(Player& player);
// Where the cloud has another copy, he takes that.
void SignIn(Player& player);

}  // namespace program::life::errands
