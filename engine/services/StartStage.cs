namespace Quarnby.Engine;

public enum StartStage
{
    /// <summary>Before everything else: statics go back to their first state.</summary>
    Earliest,
    BeforeFirstScene,
    AfterFirstScene,
}
