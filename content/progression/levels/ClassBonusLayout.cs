/*
 * Builds the views of class bonuses and wires them to the components that fill them. List and
 * PlainList make rows of a different look and leave the binding to ListOf, which turns the one row
 * into a template. HudCard makes the foldable card and gives its overlay component the parts to
 * fill and the two roots, head and bonuses. InStrip refers to the card's button by name.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>What a class is good at: as lists for the menu, and as a card of the HUD.</summary>
internal static class ClassBonusLayout
{
    private const int DockOrder = 90;

    public static CharacterBonusListUI List(bool useFullNames)
    {
        // The same icon and label go into the row and on to ListOf, so the row component writes to
        // what the row shows.
        var (icon, label) = (Icon("star", 26), Text("", 20, weight: FontWeight.SemiBold).Grow());
        var row = Row(14, icon, label).Padded(new(14, 0)).Height(50).On(Theme.Card, Theme.Corners.Tile);
        return ListOf(row, icon, label).But(list => (list.iconLibrary, list.useFullNames) = (Library(), useFullNames));
    }

    /// <summary>Only the words.</summary>
    public static CharacterBonusListUI PlainList()
    {
        // ListOf binds an icon for either list, so this one is made but hidden, and the spacing of
        // 0 leaves no gap for it.
        var (icon, label) = (Icon("star").Hidden(), Text("", 18).Grow());
        return ListOf(Row(0, icon, label), icon, label).But(static list => (list.semanticColors, list.useFullNames) = (false, true));
    }

    [JoinsScreen(ScreenLayer.Hud)]
    private static Rectangle HudCard()
    {
        var holder = Area().Size(0, 0).Named("ClassCard");
        var ui = holder.Add<CharacterBonusOverlayUI>();
        ui.characterIcon = Picture(44, 44).But(static p => p.KeepsAspect = true);
        ui.characterNameText = Text("", 20, weight: FontWeight.SemiBold).Wrapping(2).Grow();
        ui.bonusListText = Text("", 18, weight: FontWeight.SemiBold);
        var head = Row(10, ui.characterIcon, ui.characterNameText, Icon("down", 20)).Padded(new(8, 0, 14, 0)).Height(52);
        var bonuses = Column(0, ui.bonusListText).Padded(new(16, 10)).OnGlass(color: Theme.Panel);
        // InStrip uses this name too; change both together.
        ui.toggleButton = Pressable(head, ButtonStyle.Glass).Named("ClassBonuses");
        (ui.compactRoot, ui.expandedRoot) = (head.Node, bonuses.Node);
        var card = Column(4, Row(8, RigHudLayout.Count(), head.Width(0).Grow()), bonuses)
            .Width(325)
            .With(static (HudNewcomer part) => part.id = FtueNeedHints.HudClass)
            .Node.Rect;
        // The dock gets the card and not the holder, whose size of 0 would take no room.
        return holder.Holding(card).With((DocksAtLeft dock) => (dock.Item, dock.Order) = (card, DockOrder));
    }

    [JoinsStrip(StripPlace.Chips)]
    private static StripEntry InStrip() => StripEntry.ForHudButton("hat", "class_bonuses", "ClassBonuses");

    private static CharacterBonusListUI ListOf(Row row, Image icon, Label label)
    {
        var template = row.Named("Bonus").Add<CharacterBonusRowUI>(r => (r.icon, r.label) = (icon, label));
        return Column(6, template).Named("Bonuses").Add<CharacterBonusListUI>(list => list.rows = new(template));
    }

    /// <summary>
    /// Each call of List makes a new library. The star is both the fallback and the icon of
    /// ExpGain, so a type without an entry looks like experience.
    /// </summary>
    private static BonusIconLibrary Library() =>
        new()
        {
            fallbackIcon = Icons.Get("star"),
            entries =
            [
                new(CharacterBonusType.ConstructionSpeed, Icons.Get("build")),
                new(CharacterBonusType.ConstructionCost, Icons.Get("tag")),
                new(CharacterBonusType.OilProductionSpeed, Icons.Get("rig")),
                new(CharacterBonusType.OilSellPrice, Icons.Get("cash")),
                new(CharacterBonusType.HireCost, Icons.Get("handshake")),
                new(CharacterBonusType.CompanyRegistrationCost, Icons.Get("company")),
                new(CharacterBonusType.RigFuelConsumption, Icons.Get("fuel")),
                new(CharacterBonusType.HarvestSpeed, Icons.Get("axe")),
                new(CharacterBonusType.ContractMoney, Icons.Get("contract")),
                new(CharacterBonusType.ExpGain, Icons.Get("star")),
            ],
        };
}
