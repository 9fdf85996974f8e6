namespace Quarnby;

public static class MissionGroups
{
    public static IReadOnlyList<MissionGroup> StoryTabs { get; } =
    [MissionGroup.Main, MissionGroup.Hub, MissionGroup.Missions, MissionGroup.Craft];

    public static bool IsPassiveCategory(MissionCategory category) => category is MissionCategory.Level or MissionCategory.Capital;

    public static string GetTitle(MissionGroup group) =>
        group switch
        {
            MissionGroup.Main => Loc.GetOr("mission_group_main", "Главная ветка"),
            MissionGroup.Hub => Loc.GetOr("mission_group_hub", "Хаб"),
            MissionGroup.Missions => Loc.GetOr("mission_group_missions", "Заказчики"),
            MissionGroup.Craft => Loc.GetOr("mission_group_craft", "Крафт"),
            _ => Loc.GetOr("mission_story_header", "Сюжетные задания"),
        };

    public static string GetTitle(MissionCategory category) =>
        category switch
        {
            MissionCategory.Level => Loc.GetOr("mission_cat_level", "Задания уровня"),
            MissionCategory.Capital => Loc.GetOr("mission_cat_capital", "Капитал"),
            MissionCategory.Company => Loc.GetOr("mission_cat_company", "Задания компании"),
            MissionCategory.Garage => Loc.GetOr("mission_cat_garage", "Гараж"),
            MissionCategory.Contracts => Loc.GetOr("mission_cat_contracts", "Контракты"),
            MissionCategory.City => Loc.GetOr("mission_cat_city", "Задания города"),
            MissionCategory.Research => Loc.GetOr("mission_cat_research", "Исследование"),
            MissionCategory.Crafting => Loc.GetOr("mission_cat_crafting", "Ремесло"),
            _ => "",
        };
}
