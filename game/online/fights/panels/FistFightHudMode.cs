namespace Quarnby;

/// <summary>Clears the HUD for a duel, but for the map, the chat and what a finger looks around with, and brings it back.</summary>
public static class FistFightHudMode
{
    private static readonly List<Node> Hidden = [];

    public static bool IsApplied { get; private set; }

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics()
    {
        Hidden.Clear();
        IsApplied = false;
    }

    public static void Enter(FistFightHudUI fightHud)
    {
        if (IsApplied)
            return;
        IsApplied = true;
        if (PartyUiBuild.ResolveHudCanvas() is not { } hud)
        {
            Log.Warning("[FistFightHudMode] Не нашёл HUD-канвас — прятать нечего.");
            return;
        }
        var keep = hud.Node.GetAllInChildren<Component>(evenInactive: true).Where(Stays).Select(static kept => kept.Node);
        HideChildren(hud.Node, [fightHud.Node, .. keep]);
        // Nobody answers with the guard down, and a visit would end the duel.
        Hide(Scenes.FindNamed("OnlineCards"));
        Log.Info($"[FistFightHudMode] HUD спрятан на время боя (остались бой, чат, карта): {Hidden.Count} объектов");
    }

    public static void Exit()
    {
        IsApplied = false;
        Hidden.RemoveAll(static node => node.IsDestroyed);
        foreach (var node in Hidden)
            node.IsActive = true;
        if (Hidden.Count > 0)
            Log.Info($"[FistFightHudMode] HUD возвращён: {Hidden.Count} объектов");
        Hidden.Clear();
    }

    private static bool Stays(Component part) =>
        part
            is HudHintToastUI
                or MinimapUI
                or FullMapPanelUI
                or ChatPanelUI
                or ChatMiniWidgetUI
                or VoicePushToTalkButton
                or UIVirtualTouchZone;

    private static void HideChildren(Node parent, List<Node> keep)
    {
        foreach (var child in parent.Children)
        {
            if (!child.IsActive || keep.Contains(child))
                continue;
            if (keep.Exists(kept => kept.IsBelow(child)))
                HideChildren(child, keep);
            else
                Hide(child);
        }
    }

    private static void Hide(Node? part)
    {
        if (part is not { IsActive: true })
            return;
        part.IsActive = false;
        Hidden.Add(part);
    }
}
