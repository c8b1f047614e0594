/*
 * Keeps six running totals in the preferences, each under its own key. A setter replaces the
 * stored value and adds nothing, so the caller reads, adds and writes back: with a count of 4,
 * SetTotalPurchaseCount(TotalPurchaseCount() + 1) stores 5. The whole numbers are read through
 * PrefsUtil, the fractional ones straight from the preferences.
 */
#include "engine/core/preferences.h"
#include "platform/core/platform.h"
#include "platform/utilities/prefs_util.h"

namespace platform {
namespace {

// Players' totals are stored under these names; a changed name would start its total afresh.
constexpr const char* totalPurchaseCountKey = "total_purchase_count";
constexpr const char* totalPurchaseAmountKey = "total_purchase_amount";
constexpr const char* ltvKey = "ltv";
constexpr const char* iaaRewardImpKey = "iaa_reward_imp";
constexpr const char* iaaRevenueKey = "iaa_revenue";
constexpr const char* iaaRewardRevenueKey = "iaa_reward_revenue";

}  // namespace

int Platform::TotalPurchaseCount() {
    return PrefsUtil::GetCount(totalPurchaseCountKey);
}

void Platform::SetTotalPurchaseCount(int count) {
    PrefsUtil::SetAndSave(totalPurchaseCountKey, count);
}

int Platform::TotalPurchaseAmount() {
    return PrefsUtil::GetCount(totalPurchaseAmountKey);
}

void Platform::SetTotalPurchaseAmount(int amount) {
    PrefsUtil::SetAndSave(totalPurchaseAmountKey, amount);
}

float Platform::LTV() {
    return engine::Preferences::Current().GetFloat(ltvKey);
}

void Platform::SetLTV(float value) {
    PrefsUtil::SetAndSave(ltvKey, value);
}

int Platform::IAARewardImp() {
    return PrefsUtil::GetCount(iaaRewardImpKey);
}

void Platform::SetIAARewardImp(int impressions) {
    PrefsUtil::SetAndSave(iaaRewardImpKey, impressions);
}

float Platform::IAARevenue() {
    return engine::Preferences::Current().GetFloat(iaaRevenueKey);
}

void Platform::SetIAARevenue(float revenue) {
    PrefsUtil::SetAndSave(iaaRevenueKey, revenue);
}

float Platform::IAARewardRevenue() {
    return engine::Preferences::Current().GetFloat(iaaRewardRevenueKey);
}

// Leaves iaaRevenueKey alone: a caller that counts a reward in both totals has to set both.
void Platform::SetIAARewardRevenue(float revenue) {
    PrefsUtil::SetAndSave(iaaRewardRevenueKey, revenue);
}

}  // namespace platform
