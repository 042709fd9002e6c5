#pragma once

/// Purchases with real money, through the phone's store.
class IAPController {
public:
    static IAPController* getInstance();

    void initIAP();  ///< the store's side gets ready
};
