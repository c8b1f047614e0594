/*
 * Declares the call that registers the services on a back end.
 */
#pragma once

namespace backend {

class Backend;

void AddAllServices(Backend& servers);

}  // namespace backend
