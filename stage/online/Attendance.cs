namespace Quarnby.Staging;

/// <summary>What a meeting needs of each game, in types that all games share.</summary>
internal sealed record Attendance(Action RunFrame, Func<bool> TakeHasStirred, Action Settle)
{
    public static Attendance OfThisGame => new(static () => GameLoop.RunFrame(Stage.Frame), ServerLink.TakeHasStirred, ServerLink.Settle);
}
