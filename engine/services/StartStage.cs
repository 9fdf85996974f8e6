namespace Quarnby.Engine;

public enum StartStage
{
    /// <summary>The engine's statics go back to their first state, in whichever order.</summary>
    Clean,

    /// <summary>Before everything else of the game: its statics go back to their first state.</summary>
    Earliest,
    BeforeFirstScene,
    AfterFirstScene,
}
