namespace Quarnby.Content;

/// <summary>The order of the phone's strip. Buttons of one place stand in the order of their text keys.</summary>
public enum StripPlace : byte
{
    /// <summary>To a card that waits.</summary>
    Answer,
    Map,
    Bag,
    Shop,
    News,
    Chat,
    Players,
    Party,
    Pet,
    Emotes,
    Jobs,

    /// <summary>A chip of the HUD that unfolds or tells more.</summary>
    Chips,
    Help,
    Report,
    Settings,

    /// <summary>What can be done only now and then: skip a step, detach the trailer, the radio.</summary>
    Situation,
}
