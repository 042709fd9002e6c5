/*
 * Looks up each page or mail address in the configuration by its key at every call, with a
 * built-in text as the fallback.
 */
#include "account/Addresses.h"

#include "engine/storage/Config.h"

using engine::Config;

namespace Addresses {

std::string privacyPolicy() { return Config::getText("page.privacy.url", "https://www.brask.example/privacy"); }

std::string termsOfUse() { return Config::getText("page.terms.url", "https://www.brask.example/terms"); }

// Only the host is configurable, without a final slash, because the path is appended to it.
std::string couponPage() { return Config::getText("page.coupon.host", "https://www.brask.example") + "/coupon/"; }

std::string storePage() { return Config::getText("page.store.url", "https://www.brask.example/store"); }

std::string supportMail() { return Config::getText("support.mail", "support@brask.example"); }

}  // namespace Addresses
