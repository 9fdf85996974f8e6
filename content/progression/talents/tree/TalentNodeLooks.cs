using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The round buttons of the talent tree: a picture in a rim, rings around it, badges at its edge, words beside it.</summary>
internal static class TalentNodeLooks
{
    private const float RingWidth = 8,
        LabelWidth = 176;

    /// <summary>Toward the board's middle line, out of the way of the hub.</summary>
    private const float HybridLabelShift = 0.4f;

    private static readonly Color Night = Color.Hex("#10151F");

    public static TalentTreeNodeUI Of(TalentTreeNode def)
    {
        var size = def.kind switch
        {
            TalentTreeNodeKind.Center => 156,
            TalentTreeNodeKind.Profession => 140,
            TalentTreeNodeKind.Skill => 108,
            _ => 86f,
        };
        var root = Area().Size(size, size).At(Anchor.Centre).On(Night, Theme.Corners.Round);
        var ui = root.Add<TalentTreeNodeUI>();
        ui.hoverFrame = Ring(size + 12, 4, Color.White.WithAlpha(0.85f)).Hidden().Node;
        ui.selectedFrame = Ring(size + 26, 6, Theme.Gold).Hidden().Node;
        ui.frame = Ring(size, RingWidth, Color.White.WithAlpha(def.hybrid is null ? 0.26f : 0.1f));
        ui.background = Disc(size - 22, Color.White);
        ui.iconImage = Picture(size - 28, size - 28).At(Anchor.Centre);
        ui.button = root.Add<Button>(static button => button.Tints = Tints.None);
        root.Holding(ui.hoverFrame.Rect, ui.selectedFrame.Rect, ui.frame, ui.background, ui.iconImage);
        AddRings(ui, def, size);
        AddBadges(ui, def);
        if (def.kind != TalentTreeNodeKind.Center)
            AddLabels(ui, LabelSide(def), size);
        return ui;
    }

    private static Image Disc(float size, Color color) => Picture(size, size, color, Theme.Corners.Round).At(Anchor.Centre);

    private static Image Ring(float size, float width, Color color) => TimeRing(size / 2, width, color).At(Anchor.Centre);

    private static void AddRings(TalentTreeNodeUI ui, TalentTreeNode def, float size)
    {
        if (def.hybrid is not null)
            ui.Holding(Half(45 + 90).Into(ref ui.halfA), Half(-45).Into(ref ui.halfB));
        else if (def.milestone is null)
            ui.Holding(
                Ring(size, RingWidth, Color.White).Into(ref ui.ringPending),
                Ring(size, RingWidth, Color.White).Into(ref ui.ringFill)
            );

        Image Half(float angle) => Ring(size, RingWidth, Color.White).But(half => (half.FillAmount, half.Rect.Angle) = (0.5f, angle));
    }

    private static void AddBadges(TalentTreeNodeUI ui, TalentTreeNode def)
    {
        var isHub = def.kind is TalentTreeNodeKind.Center or TalentTreeNodeKind.Profession;
        var count = isHub
            ? Badge(Amount("", 28).Into(ref ui.countText), Theme.TabOff, 44).At(Anchor.Bottom, 0, -18)
            : Badge(Amount("", 24, Theme.Ink).Into(ref ui.countText), ui.pendingColor, 38).At(Anchor.TopRight, -14, -8);
        var alert = Badge(Amount("", 26).Into(ref ui.alertText), Theme.Attention, 42).At(Anchor.TopRight, -8, -8);
        var padlock = Area(Icon("lock", 20, ui.titleColor).At(Anchor.Centre))
            .Size(32, 32)
            .On(Night, Theme.Corners.Round)
            .At(Anchor.TopRight, -2, -2);
        var soon = Badge(Words("talent_soon", 18, ui.titleColor, FontWeight.SemiBold), Theme.TabOff, 30).At(Anchor.Bottom, 0, -6);
        ui.countBadge = count.Hidden().Node;
        ui.alertBadge = alert.Hidden().Node;
        ui.lockIcon = padlock.Hidden().Node;
        ui.soonBadge = soon.Hidden().Node;
        ui.Holding(count, alert, padlock, soon);
    }

    private static Row Badge(Label text, Color color, float height) =>
        Row(0, text)
            .Padded(new(12, 0))
            .Aligned(Anchor.Centre)
            .Height(height)
            .MinWidth(height)
            .On(color, Theme.Corners.Round, static ground => (ground.BorderWidth, ground.BorderColor) = (3, Night));

    /// <summary>Where the words of a node meet no neighbour.</summary>
    private static Vector2 LabelSide(TalentTreeNode def)
    {
        var outward = new Vector2(MathF.Sign(def.x), MathF.Sign(def.y));
        var isInner = Vector2.Dot(new(def.x, def.y), TalentTree.Side(def.profession)) > 0;
        return def.kind switch
        {
            TalentTreeNodeKind.Skill => new(isInner ? -outward.X : outward.X, 0),
            TalentTreeNodeKind.Option when isInner => new(0, outward.Y),
            TalentTreeNodeKind.Option when def.milestone!.threshold < 100 => new(0, -outward.Y),
            TalentTreeNodeKind.Hybrid when Math.Abs(def.x) < 1 => new(0, outward.Y),
            TalentTreeNodeKind.Hybrid => new(outward.X, -outward.Y * HybridLabelShift),
            _ => new(outward.X, 0),
        };
    }

    private static void AddLabels(TalentTreeNodeUI ui, Vector2 side, float size)
    {
        ui.titleText = Text("", 19, weight: FontWeight.SemiBold).But(static title => (title.Wraps, title.LineHeight) = (true, 1.1f));
        ui.stateText = Text("", 17);
        ui.titleText.Align = ui.stateText.Align =
            side.X < 0 ? TextAlign.Right
            : side.X > 0 ? TextAlign.Left
            : TextAlign.Centre;
        ui.labelRoot = Column(0, ui.titleText, ui.stateText).Width(LabelWidth).At(Anchor.Centre).Named("Labels").Node.Rect;
        ui.labelRoot.Pivot = (Vector2.One - side) / 2;
        ui.labelRoot.Position = side * ((size / 2) + (side.X == 0 ? 10 : 18));
        ui.Holding(ui.labelRoot);
    }
}
