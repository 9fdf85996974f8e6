namespace Quarnby.Engine;

/// <summary>It might draw the game, but there is nothing to see it on.</summary>
public sealed class NoDisplayException(string message) : NoGraphicsException(message);
