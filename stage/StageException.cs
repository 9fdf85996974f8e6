namespace Quarnby.Staging;

/// <summary>Something on the stage didn't go as the test asked.</summary>
public sealed class StageException(string message) : Exception(message);
