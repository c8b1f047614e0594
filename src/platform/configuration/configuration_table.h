#pragma once

#include "platform/configuration/store_type.h"

#include <string>

namespace engine {
class JsonFields;
}

namespace platform {

// What a build is shipped with: its ids, and those under which outside services know it. The fields are named
// as the keys of "qorviplatform.configuration".
struct ConfigurationTable {
    std::string appname;
    std::string flurrykey;
    std::string helpshift_apikey;
    std::string admob_appid;
    std::string auto_campaign_mgr;
    std::string team;
    std::string kochava_appid;
    std::string storekey;
    std::string pubid;
    std::string helpshift_domain;
    std::string googleplaygames_key;
    std::string facebook_secret;
    std::string fabrickey;
    std::string bundle;
    StoreType storeType = StoreType::None;
    std::string facebook_appid;
    std::string facebook_clienttoken;
    std::string helpshift_appid;
    std::string appsflyer_appid;
    std::string backtrace_address;
    std::string vungle_appid;
    std::string appsflyer_sdk_token;

    void Fields(engine::JsonFields& fields);
};

}  // namespace platform
