/*
 * Declares the one call that registers the consent module's components.
 */
#pragma once

namespace platform::consent {

void RegisterConsentComponents();

}  // namespace platform::consent
