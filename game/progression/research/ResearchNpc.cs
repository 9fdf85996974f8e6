/*
 * Keeps a list of the enabled scientists, which the lab reads through Any to decide whether a
 * permit is needed and the building requirement is met. Talking to one opens the research panel,
 * or logs a warning if there is none.
 */
namespace Quarnby;

/// <summary>The scientist. While one is enabled the lab asks for his permit, so he is never switched off to save time.</summary>
public sealed class ResearchNpc : TellingPoint<string>
{
    private static readonly List<ResearchNpc> s_all = [];

    public string promptKey = "research_npc_prompt";
    public string nameKey = "npc_scientist_name";

    /// <summary>
    /// The one enabled longest, since Activated appends to the list.
    /// </summary>
    public static ResearchNpc? First => Any ? s_all[0] : null;
    public static bool Any => s_all.Count > 0;

    public string DisplayName => Loc.GetOr(nameKey, "Учёный");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.OpenResearch);

    protected override string Shown => promptKey;

    /// <summary>
    /// The list is static and outlives any single scientist, so it is emptied at the start.
    /// </summary>
    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_all.Clear();

    protected override void Activated() => s_all.Add(this);

    protected override void Deactivated() => s_all.Remove(this);

    public override void Interact(PlayerInteraction player)
    {
        if (ResearchLabPanelUI.Instance is { } panel)
            panel.Open();
        else
            Log.Warning("[ResearchNpc] ResearchLabPanelUI не найдена в сцене!");
    }

    protected override string BuildPrompt(string shown) => Loc.GetOr(shown, "Поговорить с учёным");
}
