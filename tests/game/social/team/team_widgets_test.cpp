#include "engine/core/encoding/utf8.h"
#include "engine/graphics/text_tags.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/scene.h"
#include "engine/scene/template_library.h"
#include "game/social/team/chat/team_chat_ui.h"
#include "game/social/team/widgets/bad_word_filter.h"
#include "game/social/team/widgets/gauges.h"
#include "support/driven_game.h"

#include <gmock/gmock.h>

namespace game::troupel {
namespace {

using namespace std::chrono_literals;

TEST(BadWordFilterTest, FindsOnlyWholeWordsInEitherCase) {
    const program::DrivenGame game;
    EXPECT_FALSE(BadWordFilter::IsContainBadWord("A classic grape cocktail, level 23!"));
    BadWordFilter::Initialize("toad\r\nfrog\rnewt\n\n", "");
    for (const char* bad : {"Frog!", "oh FROG no", "frog_it", "toad", "énewt"})
        EXPECT_TRUE(BadWordFilter::IsContainBadWord(bad)) << bad;
    for (const char* fine : {"frogs", "fr0g", "", "?!", "개구리", "\xff\xfe"})
        EXPECT_FALSE(BadWordFilter::IsContainBadWord(fine)) << fine;
}

TEST(TeamWidgetsTest, WhatOthersSendIsMadeFitToShow) {
    const program::DrivenGame game;
    EXPECT_TRUE(engine::IsValidUtf8(ShownText("a\xff\xc3")));
    const std::string tagged = "<size=99><</b>Bo", escaped = ShownAmongTags(tagged);
    std::string read;
    for (const auto& piece : engine::ReadTags(escaped, {}).pieces)
        read += piece.text;
    EXPECT_EQ(read, tagged);
    EXPECT_EQ(BadgeSprite(95), BadgeSprite(-7));
    EXPECT_NE(BadgeSprite(95), BadgeSprite(94));

    const engine::Moment midnight = engine::Moment::FromLocal(engine::DateTime(2026y / 5 / 17));
    EXPECT_EQ(ChatMessageElement::SendTimeText(midnight + 9h + 5min, midnight + 23h), "09:05");
    EXPECT_EQ(ChatMessageElement::SendTimeText(midnight - 1min, midnight + 1min), "1d ago");
    EXPECT_EQ(ChatMessageElement::SendTimeText(midnight + 50h, midnight), "02:00");

    const auto message = [&](std::string id, std::string text, engine::TimeSpan time,
                             ChatType type = ChatType::Normal) {
        return ChatMessage{.SendTime = midnight + time, .UId = id, .Message = text, .Type = type};
    };
    std::string order;
    for (const ChatMessage& shown : TeamChatUI::CalculateDisplayableChats(
             {message("1", "c", 2s), message("1", "twice", 0s), message("", "a", 1s), message("", "b", 1s),
              message("2", "none", 1s, ChatType::None), message("3", "d", 3s, ChatType::Gift)}))
        order += shown.Message;
    EXPECT_EQ(order, "abcd");
}

TEST(TeamWidgetsTest, TheLifeGaugeCountsFromWhereItStands) {
    program::DrivenGame game;
    engine::Scene& scene = game.Running().Scene();
    auto* const gauge =
        scene.Assets().templates.Create("Troupel_ChatHeartRequest", scene.Root())->GetBelow<GaugeWithText>();
    const engine::TextLabel& label = *gauge->Object().GetBelow<engine::TextLabel>();
    gauge->UpdateGauge(2, 5, Filling::Instant);
    gauge->UpdateGauge(5, 5, Filling::Animated, 1);
    game.Wait(0.3);
    EXPECT_THAT(label.Text(), testing::AnyOf("3/5", "4/5"));
    EXPECT_FALSE(gauge->IsFull());
    game.Wait(1);
    EXPECT_TRUE(gauge->IsFull());
    gauge->UpdateGauge(4, 0, Filling::Animated);
    EXPECT_EQ(label.Text(), "0/0");
}

}  // namespace
}  // namespace game::troupel
