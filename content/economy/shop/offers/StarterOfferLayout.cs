using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The starter offer in the world, and its chip on the HUD. A gamepad gets to the offer by the shop's place in the strip.</summary>
internal static class StarterOfferLayout
{
    [JoinsGame]
    public static void AddTo(Scene scene) =>
        scene.Add("StarterPackManager").Add<StarterPackManager>(static offer => offer.hudChipPrefab = Chip());

    private static Node Chip()
    {
        var ui = new Node("StarterOfferHudChip").Add<StarterOfferHudChipUI>();
        ui.picture = Picture(60, 52).But(static p => p.KeepsAspect = true);
        ui.titleText = Text("", 18, weight: FontWeight.SemiBold).But(static t => t.MinFontSize = 14);
        ui.bonusText = Text("", 16, Theme.Gold, FontWeight.SemiBold).But(static t => t.MinFontSize = 12);
        ui.timerText = Amount("", 18);
        var lines = Column(-2, Row(8, ui.titleText.Grow(), ui.timerText), ui.bonusText);
        ui.button = Pressable(
            Row(8, ui.picture, lines.Width(0).Grow()).Padded(new(10, 0, 14, 0)).Named("StarterOfferChip"),
            ButtonStyle.Glass
        );
        ui.visualRoot = ui.button.Node;
        return ui.Node.Rect.Width(325).Holding(ui.button.Fill()).Node;
    }
}
