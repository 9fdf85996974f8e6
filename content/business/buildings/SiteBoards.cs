using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The board before an empty lot, and the bar above a building site.</summary>
internal static class SiteBoards
{
    private const float MetresPerUnit = 0.006f;

    private static readonly Vector3 Face = new(0, 2.1f, 0.07f);
    private static readonly Prop Board = new(ModelRecipe.Make("building lot board", BuildBoard), Prop.Upright(2.6f, 3.2f, 0.14f));

    public static void AddOffer(Node parent, BuildingData data)
    {
        var board = Board.PutOn(parent);
        if (!GraphicsSettings.CanDraw)
            return;
        var picture = Picture(380, 240).But(static image => (image.KeepsAspect, image.IsEnabled) = (true, false));
        var price = Amount("", 40, Theme.InkGood).Centred();
        var sheet = Column(0, Words(data.displayName, 44, Theme.Ink, FontWeight.Bold).Centred(), picture, price)
            .Padded(new(16, 8))
            .Size(420, 360);
        sheet.AsBoard(board, Face, MetresPerUnit).TakesLight = true;
        board.Add<LotOffer>(offer => (offer.Building, offer.Picture, offer.Price) = (data, picture, price));
    }

    public static ConstructionProgressUI AddProgress(Node parent)
    {
        var board = new Node("Progress", parent) { LocalPosition = new(0, 2.6f, -0.6f), LocalScale = new(MetresPerUnit) };
        board.Add<Canvas>(static canvas => canvas.IsInWorld = true);
        var ui = board.Add<ConstructionProgressUI>();
        ui.buildingNameText = Text("", 28, weight: FontWeight.SemiBold);
        ui.progressText = Amount("", 28);
        ui.speedUpCostText = Amount("", 26);
        ui.speedUpButton = Button(ButtonStyle.Accent, 64, Icon("flash", 26), ui.speedUpCostText, Icon("ingot", 28)).Named("SpeedUp");
        var bar = Bar(14, Theme.Gold, out ui.progressFill, Theme.BarTrackOverWorld);
        var state = Column(10, Row(10, Icon("build", 30), ui.buildingNameText.Grow(), ui.progressText), bar).Grow();
        board.Rect.Holding(
            Row(20, state, ui.speedUpButton).Padded(new(20, 16)).Width(600).At(Anchor.Centre).OnGlass(Theme.Corners.Card, Theme.HudButton)
        );
        board.Add<ClearOfHud>();
        return ui;
    }

    /// <summary>Hangs a layout on something that faces forward.</summary>
    public static Canvas AsBoard(this Component layout, Node parent, Vector3 at, float metresPerUnit, float turn = 0)
    {
        var node = new Node("Face", parent) { LocalScale = new(metresPerUnit) };
        // A canvas is read against its forward direction.
        node.SetLocalPlace(at, Maths.Yaw(turn + 180));
        node.Rect.Holding(layout.At(Anchor.Centre));
        return node.Add<Canvas>(static canvas => canvas.IsInWorld = true);
    }

    private static void BuildBoard(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
            kit.Block(new(1.1f, -0.3f, -0.1f), new(0.12f, 3.3f, 0.12f), Palette.Wood, 0.01f);
        kit.Box(Face with { Z = 0 }, new(2.75f, 2.4f, 0.07f), Palette.Yellow, 0.02f);
        kit.Box(Face with { Z = 0 }, new(2.55f, 2.2f, 0.1f), Palette.White.Flat with { Gloss = 0.05f }, 0);
    }
}
