namespace Quarnby.Engine;

/// <summary>People, or dogs: how they are built and all that they can do.</summary>
public sealed record FigureKind(Rig Rig, IReadOnlyDictionary<string, Clip> Clips);
