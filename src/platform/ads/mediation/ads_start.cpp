/*
 * Connects the ad manager to the mediation: it sets the helper, registers a factory for banners,
 * interstitials and videos, subscribes the consent handlers and lastly sends the ad settings. The
 * manager is a member, so it exists before any of this runs.
 */
#include "platform/ads/mediation/ads_start.h"

#include "platform/ads/mediation/ad_mob_banner_impl.h"
#include "platform/ads/mediation/ad_mob_interstitial_impl.h"
#include "platform/ads/mediation/ad_mob_mediation_helper.h"
#include "platform/ads/mediation/ad_mob_video_impl.h"
#include "platform/ads/mediation/network_adapters.h"

namespace platform::promotion {

AdsStart::AdsStart() {
    using Text = const std::string&;
    AdManager::SetMediationHelper(std::make_shared<AdMobMediationHelper>());
    // The subscriptions are kept in a member and so live as long as this object. The interstitial
    // factory ignores the network name, as its unit takes just a key.
    subscriptions = {Banner::CreateInstance().Add([](Text network, bool onBottom, Text key, AdSize size) {
                         return std::make_unique<AdMobBannerImpl>(network, onBottom, key, size);
                     }),
                     Interstitial::CreateInstance().Add([](Text, Text key, const PlacementIds&) {
                         return std::make_unique<AdMobInterstitialImpl>(key);
                     }),
                     Video::CreateInstance().Add([](Text network, Text key, const PlacementIds&) {
                         return std::make_unique<AdMobVideoImpl>(network, key);
                     }),
                     AdRestrictionApplier::Subscribe(), UsOptOutConsentAgree::Subscribe()};
    AdSettingSender::Send();
}

}  // namespace platform::promotion
