using static Quarnby.Content.PoolTableModels;

namespace Quarnby.Content;

/// <summary>Puts a table that can be played together.</summary>
internal static class PoolTable
{
    public static readonly Color Green = Color.Hex("#1B5E40"),
        Blue = Color.Hex("#1F507E");

    /// <param name="opponent">None: it is for two players.</param>
    public static void PutInto(Node room, int index, Vector3 foot, Color cloth, BilliardNpcProfile? opponent)
    {
        var node = new Node($"PoolTable{index}", room) { LocalPosition = foot + new Vector3(0, ClothHeight, 0) };
        Show(node, "Rug", Rug);
        Show(node, "Bed", Bed, cloth);
        Show(node, "Frame", Frame, cloth);
        node.Add<BoxCollider>(static box => box.Fit(new(new(-HalfSize.X, -ClothHeight, -HalfSize.Y), new(HalfSize.X, 0.1f, HalfSize.Y))));

        var balls = node.Add<BilliardBallsView>(view =>
        {
            view.balls = [.. PoolBallModels.Balls.Select((model, number) => AddBall(node, model, number))];
            view.shadows = [.. view.balls.Select(_ => Show(node, "BallShadow", PoolBallModels.Shadow, cloth).Node)];
        });
        var table = node.Add<BilliardTable>(table =>
        {
            table.tableIndex = index;
            table.geometry = new();
            table.ballsView = balls;
            table.tableCamera = TableCamera.Above(node, Vector3.Zero, distance: 2.3f, pitch: 90);
            table.hideWhileSeated = [AddLamp(node, opponent)];
        });
        node.Add<BilliardCueView>(view => view.cue = Show(node, "Cue", PoolBallModels.Cue).Node);
        node.Add<BilliardAimGuide>();
        node.Add<BilliardMatch>();
        node.Add<PoolTableSounds>(sounds => sounds.table = table);
        node.Add<BilliardTableInteractable>(use => use.npcOpponent = opponent);
    }

    /// <summary>With its number up, and not quite straight.</summary>
    private static Node AddBall(Node table, Model model, int number)
    {
        var ball = Show(table, $"Ball{number}", model).Node;
        ball.LocalRotation = Maths.Then(Maths.LookRotation(Vector3.UnitY, Vector3.UnitZ), Maths.Yaw((number * 47 % 50) - 25));
        return ball;
    }

    private static Node AddLamp(Node table, BilliardNpcProfile? opponent)
    {
        var shade = Show(table, "Lamp", Shade);
        shade.Glow = 1;
        if (GraphicsSettings.CanDraw)
            shade.Add<PoolTableSign>(sign => sign.opponent = opponent);
        return shade.Node;
    }

    /// <summary>No sun gets in here.</summary>
    private static ModelRenderer Show(Node parent, string name, Model model, Color? paint = null) =>
        new Node(name, parent).Add<ModelRenderer>(renderer =>
            (renderer.Model, renderer.Paint, renderer.CastsShadow) = (model, paint, false)
        );
}
