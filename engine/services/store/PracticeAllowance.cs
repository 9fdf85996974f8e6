namespace Quarnby.Engine;

/// <summary>The money of a <see cref="PracticeStore"/>'s customer, in place of his own.</summary>
/// <param name="Most">Mondays add nothing beyond it.</param>
public sealed record PracticeAllowance(decimal First, decimal EachMonday, decimal Most);
