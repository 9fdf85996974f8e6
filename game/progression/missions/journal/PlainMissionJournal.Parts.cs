using static Quarnby.PartyUiBuild;

namespace Quarnby;

// What the plain journal has many of.
internal static partial class PlainMissionJournal
{
    private static readonly Color NumberInk = new(0.08f, 0.08f, 0.1f);

    private static MissionJournalTabUI BuildTab(Node parent, string name)
    {
        var ground = Plate(name, parent, Theme.Card, catchesTaps: true).Height(TabH);
        var tab = ground.Add<MissionJournalTabUI>();
        tab.button = ground.Add<Button>(button => button.Target = ground);
        tab.selectedMark = Plate("SelectedMark", tab.Node, Gold).Size(8, TabH).At(Anchor.Left).Node;
        tab.label = Bold("Label", tab.Node, 24, MissionColors.TabLabel).ShrinkingTo(16).Fill(new(28, 8, 12, 8));
        tab.label.Wraps = true;
        tab.badgeRoot = CreateImage("Badge", tab.Node, ButtonDanger, raycast: false, PartyUiSprites.Circle)
            .Size(38, 38)
            .At(Anchor.TopRight, 8, 8)
            .Node;
        tab.badgeText = Bold("Count", tab.badgeRoot, 20, TextMain, Anchor.Centre).Fill();
        return tab;
    }

    private static MissionJournalCardUI BuildCardTemplate(Node parent)
    {
        var ground = Plate("CardTemplate", parent, MissionColors.Card, catchesTaps: true).Height(CardH);
        var (card, node) = (ground.Add<MissionJournalCardUI>(), ground.Node);
        card.button = ground.Add<Button>(button => button.Target = ground);
        card.canvasGroup = ground.Add<AlphaGroup>();
        card.selectedMark = Plate("SelectedMark", node, Gold).Size(6, CardH).At(Anchor.Left).Node;

        card.head = ground.Add<MissionHeadUI>();
        PlaceTopLeft(BuildPicture(card.head, node, 20), 16, 18, 240, 140);
        PlaceTopLeft(BuildNumber(card.head, node, 24), 272, 16, 42, 42);
        card.head.titleText = StretchTop(Bold("Title", node, 30, TextMain), 326, 190, 14, 46);
        card.head.descriptionText = StretchTop(Lines("Description", node, 20, Anchor.TopLeft), 272, 18, 66, 58);

        CreateBar("Progress", node, 14, Gold, out card.progressFill).Fill(new(272, CardH - 38, 156, 24));
        card.progressText = Line("ProgressText", node, 21, TextMain, Anchor.Right)
            .ShrinkingTo(14)
            .Size(136, 34)
            .At(Anchor.BottomRight, 16, 14);
        card.chipButton = CreateButton("Chip", node, Theme.Accent, "", 19, null, out card.chipImage, out card.chipText);
        card.chipButton.Size(170, 44).At(Anchor.TopRight, 14, 14).Tints = Tints.None;
        card.chipText.ShrinkingTo(12).Weight = FontWeight.Bold;
        return card;
    }

    private static Image BuildPicture(MissionHeadUI head, Node parent, float textSize)
    {
        head.imageBack = Plate("ImageBack", parent, MissionColors.Of(MissionCategory.None));
        head.image = Plate("Image", head.imageBack.Node, Color.White).Fill().But(static image => image.KeepsAspect = true);
        head.imagePlaceholder = Lines("Placeholder", head.imageBack.Node, textSize, Anchor.Centre).Fill(12);
        return head.imageBack;
    }

    private static Image BuildNumber(MissionHeadUI head, Node parent, float textSize)
    {
        var tile = Plate("Number", parent, Gold);
        head.numberText = Bold("Text", tile.Node, textSize, NumberInk, Anchor.Centre).Fill();
        return tile;
    }

    private static MissionObjectiveRowUI BuildObjectiveTemplate(Node parent)
    {
        var ground = Plate("ObjectiveTemplate", parent, Color.Clear).Height(44);
        var row = ground.Add<MissionObjectiveRowUI>(r => r.background = ground);
        var box = Plate("Box", row.Node, ButtonNeutral).Size(32, 32).At(Anchor.Left, 6);
        row.checkMark = Bold("Check", box.Node, 26, MissionColors.ObjectiveDone, Anchor.Centre)
            .Fill()
            .But(static mark => mark.Text = "✓")
            .Node;
        row.text = Line("Text", row.Node, 21, TextMain).Fill(new(50, 0, 150, 0));
        row.countText = Line("Count", row.Node, 21, TextMain, Anchor.Right).ShrinkingTo(13).Size(140, 44).At(Anchor.Right, 8);
        return row;
    }

    private static MissionRewardTileUI BuildRewardTemplate(Node parent)
    {
        var tile = Plate("RewardTemplate", parent, CardColor).Size(118, 100).Add<MissionRewardTileUI>();
        tile.icon = Plate("Icon", tile.Node, Color.White).Size(42, 42).At(Anchor.Top, 0, 8).But(static icon => icon.KeepsAspect = true);
        tile.glyphText = Bold("Glyph", tile.Node, 26, Gold, Anchor.Centre).Size(100, 42).At(Anchor.Top, 0, 8);
        tile.valueText = StretchTop(Bold("Value", tile.Node, 20, TextMain, Anchor.Centre).ShrinkingTo(12), 4, 4, 52, 24);
        tile.captionText = StretchTop(Line("Caption", tile.Node, 15, TextSub, Anchor.Centre).ShrinkingTo(10), 4, 4, 76, 20);
        return tile;
    }
}
