/*
 * Switches off the minimap and the left dock when the player goes indoors, and switches the same
 * nodes on again when he comes out. Hidden remembers what was really switched off here.
 */
namespace Quarnby;

/// <summary>Hides what the HUD shows of the world while the player is indoors. What others have hidden stays theirs.</summary>
public static class ApartmentHudMode
{
    private static readonly List<Node> Hidden = new(4);

    public static Signal OnChanged { get; } = new();

    public static bool IsApplied { get; private set; }

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        Hidden.Clear();
        IsApplied = false;
    }

    public static void Apply(bool inside)
    {
        if (inside == IsApplied)
            return;
        IsApplied = inside;
        // Listeners already read the new IsApplied, but the nodes have not been switched yet.
        OnChanged.Raise();
        if (inside)
        {
            Hide(MinimapUI.Instance?.Node);
            Hide(HudLeftDock.Instance?.Node);
            CarEnterManager.Instance?.HideButton();
            return;
        }
        foreach (var node in Hidden)
            node.Live?.IsActive = true;
        Hidden.Clear();
    }

    private static void Hide(Node? node)
    {
        // A node that is already off is not recorded, so coming out will not switch it on.
        if (node.Live is not { IsActive: true } shown)
            return;
        shown.IsActive = false;
        Hidden.Add(shown);
    }
}
