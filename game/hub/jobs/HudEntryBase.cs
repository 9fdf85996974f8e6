namespace Quarnby;

/// <summary>Something that is running, as the left column of the HUD shows it.</summary>
public abstract class HudEntryBase : Widget
{
    /// <summary>What it shows still exists, and still runs.</summary>
    public abstract bool IsActive { get; }

    public abstract void Refresh();
}
