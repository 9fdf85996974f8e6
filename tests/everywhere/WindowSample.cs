using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>One way in which a window can look, for <see cref="WindowsEverywhereTests"/>. Derive from <see cref="WindowSample{T}"/>.</summary>
public abstract class WindowSample
{
    public abstract Type PanelType { get; }

    public virtual string Name => GetType().Name;

    /// <summary>True when even the fullest list of this window needs no scrolling.</summary>
    public virtual bool ListsFit => false;

    /// <summary>For a window of another scene, or one that can't share a game with the other samples. It costs time.</summary>
    public virtual Func<Stage>? OwnStage => null;

    /// <summary>Once, before the first opening: gives what fills the lists. Other samples may have given things before.</summary>
    public virtual void Fill(Stage stage) { }

    /// <summary>Once for each language. The window that is on top afterwards is checked.</summary>
    public abstract void Open(Stage stage);
}
