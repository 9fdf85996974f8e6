namespace Quarnby;

/// <summary>Hides the HUD while the player sits at a table. Toasts lie on a canvas of their own, and stay.</summary>
public static class CasinoHudMode
{
    private static Component? s_owner;
    private static Canvas? s_hidden;

    public static bool IsApplied => s_owner.Live is not null;

    /// <summary>Where the panels of the tables go; none outside the game.</summary>
    public static Canvas? PanelCanvas => CanvasNamed("Windows");

    [AtStart(StartStage.Earliest)]
    private static void Reset() => (s_owner, s_hidden) = (null, null);

    /// <summary>The HUD's parts run on unseen, so that they are right when it comes back.</summary>
    public static void Enter(Component owner)
    {
        (s_owner, s_hidden) = (owner, CanvasNamed("Hud"));
        if (s_hidden is null)
            Log.Warning("[CasinoHudMode] Не нашёл HUD-канвас — прятать нечего.");
        s_hidden?.IsVisible = false;
    }

    /// <summary>One table can't undo what another has hidden; without an owner it always shows the HUD.</summary>
    public static void Exit(Component? owner = null)
    {
        if (owner is not null && owner != s_owner)
            return;
        s_hidden.Live?.IsVisible = true;
        Reset();
    }

    private static Canvas? CanvasNamed(string name) => Scenes.FindAll<Canvas>().Find(canvas => canvas.IsRoot && canvas.Node.Name == name);
}
