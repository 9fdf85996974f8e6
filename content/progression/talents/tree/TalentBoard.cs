using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The ground on which the talent tree grows: a coloured bed and a title for each branch, and the kinds of line.</summary>
internal static class TalentBoard
{
    private static readonly Color Bark = Color.Hex("#333D4F");

    public static TalentTreeViewUI Make()
    {
        var content = Area().Named("Content");
        var view = TreeBoard<TalentTreeViewUI>(content);
        var professions = Enum.GetValues<ProfessionType>();
        view.boundsPadding = 110;
        view.makeNode = TalentNodeLooks.Of;
        view.branchTitles = Array.ConvertAll(professions, static p => Heading(p, 64, 150, ProfessionUtil.ColorOf(p), FontWeight.Bold));
        view.branchLevels = Array.ConvertAll(professions, static p => Heading(p, 34, 88, Theme.Text2, FontWeight.Medium));
        view.trunkTemplate = BoardLine(26, Bark);
        view.trunkFillTemplate = BoardLine(18, Color.White);
        view.stemTemplate = BoardLine(8, Bark);
        view.hybridLinkTemplate = BoardLine(8, Color.White);
        view.linksRoot = Layer("Links").Holding(view.trunkTemplate, view.trunkFillTemplate, view.stemTemplate, view.hybridLinkTemplate);
        view.nodesRoot = Layer("Nodes");
        content
            .Holding(Array.ConvertAll(professions, Bed))
            .Holding(Array.ConvertAll(professions, Spoke))
            .Holding(TimeRing(TalentTree.HybridRadius + 2, 4, Bark).At(Anchor.Centre), view.linksRoot)
            .Holding(view.branchTitles)
            .Holding(view.branchLevels)
            .Holding(view.nodesRoot);
        return view;
    }

    private static Rectangle Layer(string name) => Area().Named(name).Fill();

    private static Image Bed(ProfessionType profession) =>
        AlongBranch(profession, -105, TalentTree.TrunkEnd + 135, 360, ProfessionUtil.ColorOf(profession).WithAlpha(0.07f));

    private static Image Spoke(ProfessionType profession) => AlongBranch(profession, -TalentTree.HubDistance, 0, 14, Bark);

    private static Image AlongBranch(ProfessionType profession, float from, float to, float width, Color color)
    {
        var direction = TalentTree.Direction(profession);
        var shape = Picture(to - from, width, color, Theme.Corners.Round).At(Anchor.Centre);
        shape.Rect.Position = TalentTree.BranchPoint(profession, (from + to) / 2, 0);
        shape.Rect.Angle = float.RadiansToDegrees(MathF.Atan2(direction.Y, direction.X));
        return shape;
    }

    /// <summary>In the free wedge beside its branch; the level always stands below the title.</summary>
    private static Label Heading(ProfessionType profession, float size, float height, Color color, FontWeight weight)
    {
        const float across = 840,
            lowerBranchDrop = 226;
        var direction = TalentTree.Direction(profession);
        var label = Text("", size, color, weight).Centred().Size(640, size * 1.4f).At(Anchor.Centre);
        label.Rect.Position = new(MathF.Sign(direction.X) * across, direction.Y > 0 ? height : height - lowerBranchDrop);
        return label;
    }
}
