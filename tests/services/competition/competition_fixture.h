#pragma once

#include "backend/rankings/competition_service.h"
#include "services/competition/vantrell_helper.h"
#include "support/account_fixture.h"
#include "support/instant_bridge.h"

namespace services::vantrell {

struct TestUser final : IVantrellUser {
    explicit TestUser(std::string type) : type(std::move(type)) {}

    std::string Key() const override { return type; }
    int SubmitScoreDelta() const override { return 1; }
    int AllowedLocalServerScoreDiffWithBackup() const override { return allowedGap; }
    std::string Name() const override { return "Ada"; }
    int GetTier(const RankingDocument&) const override { return 2; }
    bool IsTarget(const RankingDocument& ranking) const override { return ranking.rankingType == type; }
    std::shared_ptr<VantrellItemData> CreateVantrellItemData(const std::string& name,
                                                             const LeaderboardValue* value,
                                                             int rank) const override {
        auto row = std::make_shared<PlainItemData>();
        row->SetData(name, value, rank);
        return row;
    }

    bool JoinsWithCarriedPoints() const override { return type != "race"; }

    std::string type;
    int allowedGap = std::numeric_limits<int>::max();
};

// A running game with the three users. The client starts at the first use of Client().
class CompetitionTest : public platform::AccountTest {
protected:
    CompetitionTest() { Launch(); }

    void Relaunch() {
        Restart();
        Launch();
    }
    static VantrellHelperImpl& Client() { return VantrellHelper::Instance(); }

    SharedLeaderboard Win(const IVantrellUser* user, int levels = 1) {
        SharedLeaderboard table;
        while (levels-- > 0)
            table = Await(Client().Submit(user));
        return table;
    }
    SharedLeaderboard FreshTable(const IVantrellUser* user) {
        loop.RunFor(1.1);
        Client().ReserveUpdateCache(user);
        return Await(Client().GetLeaderboardData(user));
    }
    void Fail(backend::Fault fault) { servers.SetFault("vantrell", std::move(fault)); }
    long TimesAsked(std::string_view path) const {
        return std::ranges::count(servers.Requests("vantrell"), path, &backend::Request::path);
    }

    const std::array<std::shared_ptr<TestUser>, 3> users{std::make_shared<TestUser>("rush"),
                                                         std::make_shared<TestUser>("league"),
                                                         std::make_shared<TestUser>("race")};
    TestUser* const rush = users[0].get();
    TestUser* const league = users[1].get();
    TestUser* const race = users[2].get();
    backend::CompetitionService& service = servers.Get<backend::CompetitionService>();

private:
    void Launch() {
        for (const auto& user : users)
            VantrellHelper::SetVantrellUser(user);
        VantrellHelper::SetOstraneCallback();
        platform::OstraneHelper::AddLoginBridge(std::make_unique<platform::InstantBridge>());
        StartAccount();
    }
};

}  // namespace services::vantrell
