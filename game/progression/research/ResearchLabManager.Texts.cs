/*
 * Builds the titles, descriptions and refusal messages for entries. The text is looked up by key
 * through Loc, with a Russian fallback in the code. Entries are told apart by which of project,
 * unlock or recipe is set, and one with none of them is treated as the permit. StateError turns a
 * ProjectState into a message and leans on GetPrerequisiteTitle and LevelError for the details.
 */
namespace Quarnby;

// What entries are called, and why one is refused.
public sealed partial class ResearchLabManager
{
    private const string UnknownProject = "Неизвестный проект";

    private static string NotNow => Loc.GetOr("lumberjack_err_generic", "Сейчас недоступно");
    private static string Busy => Loc.GetOr("research_err_busy", "Уже идёт исследование");

    public static string GetEntryTitle(ResearchEntry? entry) =>
        entry switch
        {
            null => "",
            { project: { } project } => GetTitle(project),
            { unlock: { } unlock } => ResearchCatalog.Title(unlock),
            { recipe: { } recipe } => RecipeCatalog.Title(recipe),
            _ => Loc.GetOr("research_root_title", "Допуск учёного"),
        };

    public static string GetEntryDesc(ResearchEntry? entry) =>
        entry switch
        {
            null => "",
            { project: { } project } => GetDesc(project),
            { unlock: { } unlock } => ResearchCatalog.Desc(unlock),
            { recipe: { } recipe } => RecipeCatalog.Desc(recipe),
            _ => Loc.GetOr("research_root_desc", "Пропуск в лабораторию. Без него дерево видно целиком, но закрыто."),
        };

    /// <summary>
    /// Tries the localized key first, then the warehouse's name if that product has a non-empty
    /// one, and last the project's own titleRu. A missing warehouse only skips the middle step.
    /// </summary>
    public static string GetTitle(ResearchProject? project) =>
        project is null ? ""
        : KeyOf(project, "title") is var key && Loc.Has(key) ? Loc.Get(key)
        : ResourceWarehouse.Instance is { } warehouse && warehouse.GetResourceData(project.target) is { displayName.Length: > 0 }
            ? warehouse.GetDisplayName(project.target)
        : project.titleRu;

    /// <summary>
    /// Unlike GetTitle, it doesn't ask the warehouse: the key, then descRu.
    /// </summary>
    public static string GetDesc(ResearchProject? project) => project is null ? "" : Loc.GetOr(KeyOf(project, "desc"), project.descRu);

    /// <summary>What the player is told when the entry is his.</summary>
    public static string GetDoneText(ResearchEntry entry) =>
        entry.kind switch
        {
            EntryKind.Resource => Loc.GetOr("research_news_body", "«{0}» теперь доступен для производства на НПЗ.", GetEntryTitle(entry)),
            EntryKind.Recipe => Loc.GetOr(
                "research_news_body_recipe",
                "Рецепт «{0}» изучен — делается на минизаводе.",
                GetEntryTitle(entry)
            ),
            EntryKind.Unlock => Loc.GetOr("research_news_body_unlock", "«{0}» — открыто.", GetEntryTitle(entry)),
            _ => Loc.GetOr("research3_msg_permit", "Допуск получен! Учёный готов к работе"),
        };

    public string TitleAt(int entryIndex) => GetEntryTitle(EntryAt(entryIndex));

    /// <summary>
    /// The null check comes first because FirstMissingPrerequisite indexes _entries without a range
    /// check. When nothing is missing, TitleAt gets −1.
    /// </summary>
    public string GetPrerequisiteTitle(int entryIndex) => EntryAt(entryIndex) is null ? "" : TitleAt(FirstMissingPrerequisite(entryIndex));

    /// <summary>
    /// InProgress and Available have no text of their own and fall through to Busy. So an entry
    /// that is itself available is refused with the message that a research is already running.
    /// </summary>
    public string StateError(int entryIndex, ProjectState state) =>
        state switch
        {
            ProjectState.LockedChain => Loc.GetOr("research_err_chain", "Сначала исследуйте: {0}", GetPrerequisiteTitle(entryIndex)),
            ProjectState.LockedBuilding => Loc.GetOr("research_err_building", "Требуется Исследовательский центр"),
            ProjectState.Researched => Loc.GetOr("research_err_done", "Уже исследовано"),
            ProjectState.LockedPermit => Loc.GetOr("research_err_permit", "Сначала купите разрешение у учёного"),
            ProjectState.ComingSoon => Loc.GetOr("research_err_soon", "Появится в следующем обновлении"),
            ProjectState.LockedLevel => LevelError(entryIndex),
            ProjectState.Queued => Loc.GetOr("research_err_queued", "Уже стоит в очереди"),
            _ => Busy,
        };

    /// <summary>
    /// Diesel with "title" gives "research_diesel_title". The enum name is part of the key, so
    /// renaming a ResourceType member also changes the keys its texts are found by. The invariant
    /// lowering keeps them the same in every culture.
    /// </summary>
    private static string KeyOf(ResearchProject project, string part) => $"research_{project.target.ToString().ToLowerInvariant()}_{part}";

    /// <summary>
    /// Meant for LockedLevel, which GetEntryState gives only to recipes. The result of
    /// TryGetLevelRequirement is ignored, so an entry without a requirement would show level 0.
    /// </summary>
    private string LevelError(int entryIndex)
    {
        TryGetLevelRequirement(entryIndex, out var profession, out var required, out var current);
        return Loc.GetOr(
            "research_err_level",
            "Нужен {0} {1}-го уровня (сейчас {2})",
            ProfessionUtil.LocalizedName(profession),
            required,
            current
        );
    }
}
