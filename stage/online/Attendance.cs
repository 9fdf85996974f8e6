namespace Quarnby.Staging;

/// <summary>What a meeting needs of each game, in types that all games share.</summary>
internal sealed record Attendance(Action<double> RunFrame, Func<bool> TakeHasStirred, Action Settle)
{
    public static Attendance OfThisGame => new(GameLoop.RunFrame, ServerLink.TakeHasStirred, ServerLink.Settle);
}
