#pragma once

#include <string>

/// The publisher's pages and e-mail address. The start configuration may contain others.
namespace Addresses {

std::string privacyPolicy();  ///< "page.privacy.url"
std::string termsOfUse();     ///< "page.terms.url"
std::string couponPage();     ///< "page.coupon.host"
std::string storePage();      ///< "page.store.url"
std::string supportMail();    ///< "support.mail"

}  // namespace Addresses
