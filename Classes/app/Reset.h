#pragma once

/// When a thing forgets the player at a restart, from first to last. Within one step the order must not matter.
enum class Reset {
    Connection,   ///< no answer arrives any more
    Application,  ///< clocks and sound, before all that asks for time again
    Heroes,       ///< what stands on the field and in the roster, before the stats and parties that it is registered with
    Managers,     ///< the place of a feature's manager
    Stats,        ///< after all that owns containers
    Tables,       ///< after all that points into them
};

/// Whatever keeps something of the player, or points into a table, says so in its own source file:
///     const ResetAtRestart reset(Reset::Managers, [] { WagonController::getInstance()->dailyReset(); });
/// Listeners and timers that it drops there, it takes up again with the next login.
class ResetAtRestart {
public:
    ResetAtRestart(Reset step, void (*forget)());

    static void run();
};
