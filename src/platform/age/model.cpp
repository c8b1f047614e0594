/*
 * Keeps the store's latest answer for the run and tells listeners when the supervised state
 * changes. Verified, Supervised, Unknown and Error each build a whole StoreAnswer and hand it to
 * Decide, which replaces the old one in the shared Decision. The getters read from there; before
 * the first answer they give the defaults of StoreAnswer.
 */
#include "platform/age/model.h"

#include "foundation/diagnostics/singleton.h"
#include "platform/core/warn_on_failure.h"

namespace platform::age_signals {
namespace {

struct StoreAnswer {
    bool isSupervised = false;
    int ageLower = -1, ageUpper = -1;
    SignificantChangeStatus significantChange = SignificantChangeStatus::Ok;
    std::optional<AgeSignalUnknownReason> unknownReason{};
    std::optional<std::string> errorMessage{};
};

struct Decision : foundation::Singleton<Decision> {
    StoreAnswer last;
    bool isCompleted = false;
    engine::Listeners<bool> onSupervisedStateChanged;
};

const StoreAnswer& LastAnswer() {
    return Decision::Instance().last;
}

void Decide(StoreAnswer answer) {
    Decision& decision = Decision::Instance();
    // Compared before the old answer is overwritten. Only isSupervised counts: Unknown after
    // Verified stays silent, although UnknownReason has a value from then on.
    const bool isNews = !decision.isCompleted || decision.last.isSupervised != answer.isSupervised;
    decision.last = std::move(answer);
    // Answer and flag are both set before the listeners run, so one who reads the Model during the
    // call finds the new state.
    decision.isCompleted = true;
    if (!isNews) return;
    WarnOnFailure("Decide failed: ",
                  [&] { decision.onSupervisedStateChanged.Call(decision.last.isSupervised); });
}

}  // namespace

void Model::Verified() {
    Decide({});
}

void Model::Supervised(int ageLower, int ageUpper, SignificantChangeStatus significantChange) {
    Decide({true, ageLower, ageUpper, significantChange});
}

void Model::Unknown(AgeSignalUnknownReason reason) {
    Decide({.unknownReason = reason});
}

void Model::Error(std::string message) {
    Decide({.errorMessage = std::move(message)});
}

bool Model::IsSupervised() {
    return LastAnswer().isSupervised;
}

bool Model::IsAgeCheckCompleted() {
    return Decision::Instance().isCompleted;
}

int Model::AgeLower() {
    return LastAnswer().ageLower;
}

int Model::AgeUpper() {
    return LastAnswer().ageUpper;
}

std::optional<AgeSignalUnknownReason> Model::UnknownReason() {
    return LastAnswer().unknownReason;
}

std::optional<std::string> Model::ErrorMessage() {
    return LastAnswer().errorMessage;
}

SignificantChangeStatus Model::SignificantChange() {
    return LastAnswer().significantChange;
}

engine::Listeners<bool>& Model::OnSupervisedStateChanged() {
    return Decision::Instance().onSupervisedStateChanged;
}

}  // namespace platform::age_signals
