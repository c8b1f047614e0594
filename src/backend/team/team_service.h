#pragma once

#include "backend/service.h"
#include "backend/team/team_register.h"

namespace backend {

// The teams: finding, founding and joining them, and who may do what in them. A refusal comes with status
// 200, in the words of its operation.
class TeamService final : public Service {
public:
    static constexpr const char* name = "troupel";

    explicit TeamService(const Site& site);

    // For other services and for tests; good until the request ends.
    TeamRegister Register() { return {State(), UtcNow()}; }

private:
    struct Call;
    // Gives the members of the answer beside its result.
    using Operation = Json (*)(Call& call);

    void Offer(std::string path, const char* invalidInput, Operation operation);

    static Json List(Call& call);
    static Json Create(Call& call);
    static Json Update(Call& call);
    static Json Read(Call& call);
    static Json GetTeamByUId(Call& call);
    static Json ChangeLeader(Call& call);
    static Json CreateMember(Call& call);
    static Json UpdateScore(Call& call);
    static Json UpdateRank(Call& call);
    static Json UpdateMetaData(Call& call);
    static Json DeleteMember(Call& call);
    static Json ReadMember(Call& call);
    static Json RefuseJoin(Call& call);
};

}  // namespace backend
