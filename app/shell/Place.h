#pragma once

/// Where the layout of a Part stands, from the bottom up.
enum class Place {
    Scene,  ///< takes the place of the scene before it
    Fixed,  ///< inside its owner's layout; never takes the back key
    Dialog, ///< over the whole scene: dialogs, panels, pages that slide in
    Tool,   ///< a tester's controls: takes touches only on them, and never the back key
    Spinner,
    MessageBox,
    ToolBar,      ///< a Tool that no message box may cover
    Reconnecting, ///< over a message box too, whose answer would be lost without a connection
    Toast,        ///< takes neither touches nor the back key
};

/// It takes all touches and the back key from what lies under it.
constexpr bool isModalPlace(Place place)
{
    return place == Place::Scene || place == Place::Dialog || place == Place::Spinner || place == Place::MessageBox
           || place == Place::Reconnecting;
}
