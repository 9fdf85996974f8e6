namespace Quarnby.Engine;

/// <summary>The game is whole, but the system lacks a library that it needs, or has only an older one.</summary>
public sealed class UnfitSystemException(string library) : Exception($"The system lacks {library}.")
{
    public string Library { get; } = library;
}
