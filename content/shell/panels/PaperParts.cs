using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>Texts, buttons and cards for the bright page of a window.</summary>
internal static class PaperParts
{
    public static Label Ink(float size, FontWeight weight = FontWeight.Medium) => Text("", size, Theme.Ink, weight);

    public static Label Note(float size = 18) => Text("", size, Theme.Ink2);

    public static Button PaperButton(ButtonStyle style, string? icon, out Label text, float height = 56) =>
        Button(style, height, icon is null ? null : Icon(icon, 24, Theme.Ink), Ink(20, FontWeight.SemiBold).Out(out text));

    /// <summary>The tabs of a window with a bright page, beside it or on it.</summary>
    public static TabBar PaperTabs(Layout buttons, params IEnumerable<Component> pages) =>
        Tabs(buttons, pages).But(static bar => (bar.onColor, bar.offColor) = (Theme.TabOn, Theme.TabOff));

    public static Column Card(params ReadOnlySpan<Component?> rows) => Column(8, rows).Padded(new(20, 16)).OnPaper();

    public static Row Heading(string icon, string key, params ReadOnlySpan<Component?> right) =>
        Row(10, Icon(icon, 28, Theme.Ink), Words(key, 22, Theme.Ink, FontWeight.Bold).Grow()).Holding(right).Height(36);

    /// <param name="moreEffects">Lines below the main effect.</param>
    public static Column UpgradeCard(
        string icon,
        string titleKey,
        out BuildingUpgradeBlockUI block,
        bool takesMaterials = false,
        params ReadOnlySpan<Component?> moreEffects
    )
    {
        var (title, level, status) = (Ink(22, FontWeight.Bold), Note(), Note());
        var (label, current, next) = (Note(), Ink(20, FontWeight.Bold), Amount("", 20, Theme.InkGood));
        var arrow = Icon("arrow_right", 18, Theme.Ink2);
        var effect = Row(8, label.Grow(), current, arrow, next);
        var buy = PaperButton(ButtonStyle.Go, null, out var buyText, 52).Named("Upgrade");
        var chips = takesMaterials ? CostChips(out _).Padded(new(8, 0)).Height(44).On(Theme.Ink, Theme.Corners.Button) : null;
        var card = Card(Row(10, Icon(icon, 28, Theme.Ink), title.Grow(), level), effect).Holding(moreEffects).Holding(chips, buy, status);
        var root = Column(0, card);
        block = root.Add<BuildingUpgradeBlockUI>(b =>
        {
            b.sourceKind = BuildingUpgradeBlockUI.SourceKind.External;
            b.titleKey = titleKey;
            b.moneyOnButton = true;
            (b.contentRoot, b.titleText, b.levelText) = (card.Node, title, level);
            (b.effectRoot, b.effectArrow) = (effect.Node, arrow.Node);
            (b.effectLabelText, b.effectCurrentText, b.effectNextText) = (label, current, next);
            (b.upgradeButton, b.upgradeButtonText) = (buy, buyText);
            (b.costChips, b.statusText) = (chips?.Node.Get<CostChipsRowUI>() ?? card.Node.Add<CostChipsRowUI>(), status);
        });
        return root;
    }
}
