/*
 * Lays out the VIP window, its badge on the HUD and its entry in the shop strip. Panel creates the
 * VipPanelUI and passes it to Emblem, Chest and Subscription, which return their part of the
 * layout and fill the component's fields on the way. Texts that depend on the state start empty,
 * for the component to fill. The methods with a Joins attribute are the entry points; the rest
 * only serve Panel.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The VIP's window and his badge.</summary>
internal static class VipLayout
{
    private const float Width = 1160,
        Height = 790;

    /// <summary>In the order of <see cref="VipUi.Perk"/>.</summary>
    private static readonly string[] PerkIcons = ["crown", "video", "moon", "ingot", "gift", "star"];

    [JoinsGame]
    private static void AddTo(Scene scene) => scene.Add("VipDebugCommands").Add<VipDebugCommands>();

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("VipPanel").Add<VipPanelUI>();
        // One label is made per icon and kept in an array, so that the rows below show the very
        // labels the component holds. The icons' order therefore decides which perk text stands
        // beside which icon.
        ui.perkTexts = [.. PerkIcons.Select(static _ => Text("", 22).Wrapping(2).Grow())];
        Component?[] perks = [.. PerkIcons.Zip(ui.perkTexts, PerkRow)];
        // Chest and Subscription also set fields of ui, so leaving one out of the layout leaves
        // its fields unset.
        var offer = Column(10, Column(8, perks), Space(), Chest(ui), Subscription(ui)).Grow();
        // Height less 144 is also the height of the emblem's column; change both together or the
        // two sides no longer match.
        var body = Row(24, Emblem(ui), offer.Height(Height - 144)).Padded(24);
        // Into stores the toast in ui.message while it is being placed, so the layout and the
        // component share one object.
        return ui.Around(
            Window("crown", "vip_ui_title", body, Width, Height).Holding(ToastMessage().At(Anchor.Top, 0, 64).Into(ref ui.message))
        );
    }

    [JoinsScreen(ScreenLayer.Hud)]
    private static Rectangle Badge()
    {
        var dot = AttentionDot();
        var face = Row(10, Icon("crown", 26, Theme.Gold), Words("vip_ui_title", 18, Theme.Gold, FontWeight.Bold), dot);
        var badge = Pressable(face.Padded(new(16, 0)).Height(52), ButtonStyle.Glass).Named("VipBadge").Hidden();
        // The component sits on an outer area of no size, not on the badge, which starts hidden.
        // It can thus stay active and show the badge later.
        return Area(badge).Size(0, 0).Named("VipHud").With((VipHudBadgeUI ui) => (ui.badge, ui.dot) = (badge, dot.Node));
    }

    /// <summary>
    /// Both lambdas run when they are called, so ShowEntry is read afresh and not fixed while the
    /// strip is built.
    /// </summary>
    [JoinsStrip(StripPlace.Shop)]
    private static StripEntry InStrip() =>
        new("crown", "vip_ui_title", static () => VipManager.OpenPanel("phone"), static () => VipUi.ShowEntry);

    private static Column Emblem(VipPanelUI ui)
    {
        // The empty lambda is there for its parameter type, which puts ShowsRays on the picture.
        // That component supplies the sprite when it starts, so none is given here.
        var rays = Picture(330, 330, VipUiKit.Gold.WithAlpha(0.3f)).At(Anchor.Centre).With(static (ShowsRays _) => { });
        ui.stampText = Text("", 22, weight: FontWeight.Bold);
        ui.dateText = Text("", 20, VipUiKit.OnDarkSub).Centred();
        ui.restoreButton = Link("vip_ui_restore").Named("RestoreVip");
        (ui.termsButton, ui.privacyButton) = (Link("vip_ui_terms").Grow(), Link("vip_ui_privacy").Grow());
        var stamp = Row(0, ui.stampText).Padded(new(12, 0)).Aligned(Anchor.Centre).Height(48).On(Theme.Neutral, Theme.Corners.Round);
        // Taken after On has given the row its ground, because that Image is what the component
        // needs to recolour the stamp.
        ui.stamp = stamp.Get<Image>()!;
        var crown = Area(rays, Icon("crown", 170, VipUiKit.Gold).At(Anchor.Centre)).Height(340);
        return Column(12, crown, stamp, ui.dateText, Space(), ui.restoreButton, Row(8, ui.termsButton, ui.privacyButton))
            .Padded(20)
            .Size(390, Height - 144)
            .On(VipUiKit.VipDark, Theme.Corners.Card, static ground => (ground.BorderWidth, ground.BorderColor) = (3, VipUiKit.GoldDeep));
    }

    /// <summary>
    /// A null tint leaves the ingot in its own colours; the other icons are tinted gold.
    /// </summary>
    private static Row PerkRow(string icon, Label text) =>
        Row(16, Icon(icon, 34, icon == "ingot" ? null : VipUiKit.Gold), text).Padded(new(18, 0)).Height(68).OnCard();

    private static Row Chest(VipPanelUI ui)
    {
        ui.chestText = Text("", 22, Theme.Gold, FontWeight.SemiBold).Wrapping(2).Grow();
        ui.chestButton = Button(ButtonStyle.Gold, "daily_claim", height: 64).Named("ClaimChest").MinWidth(200);
        var chest = Row(16, Icon("gift", 44, VipUiKit.Gold), ui.chestText, ui.chestButton).Padded(new(18, 0, 14, 0)).Height(92);
        // The node of the whole row is kept, so the component can reach icon, text and button as
        // one.
        ui.chestRoot = chest.On(Theme.Gold.WithAlpha(0.14f), Theme.Corners.Card).Node;
        return chest;
    }

    private static Column Subscription(VipPanelUI ui)
    {
        // Made before the button because the label is used twice: as the button's content and as
        // the field through which its wording is set.
        ui.subscribeText = Text("", 28, Theme.Ink, FontWeight.Bold);
        ui.subscribeButton = Button(ButtonStyle.Gold, 96, Icon("crown", 36, Theme.Ink), ui.subscribeText).Named("Subscribe");
        ui.captionText = Words("vip_ui_card_caption", 18, VipUiKit.OnDarkSub).Centred();
        ui.cancelRenewalButton = Link("vip_ui_cancel").Named("CancelVip");
        return Column(12, ui.subscribeButton, ui.captionText, ui.cancelRenewalButton);
    }

    private static Button Link(string key) => Button(ButtonStyle.Neutral, 52, Words(key, 18, weight: FontWeight.SemiBold));
}
