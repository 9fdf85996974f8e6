namespace Quarnby.Content;

/// <summary>The canvases of the scene "Game", filled by what every folder brings with <see cref="JoinsScreenAttribute"/>.</summary>
internal static class GameScreen
{
    private const int OrderStep = 100;

    [JoinsGame]
    public static void AddTo(Scene scene)
    {
        foreach (var layer in Enum.GetValues<ScreenLayer>())
        {
            var canvas = scene.Add(layer.ToString()).Add<Canvas>(c => c.Order = (int)layer * OrderStep);
            canvas.Add<UIAutoClickSound>();
            if (layer == ScreenLayer.Hud)
                canvas.Add<GoesWithWorld>();
            var ground = canvas.Node;
            if (layer != ScreenLayer.Windows)
                ground = new Node("Safe", canvas.Node).Add<SafeAreaPanel>().Fill().Node;
            foreach (var (own, make) in GameParts.Screen)
                if (own == layer)
                    make().Node.SetParent(ground, keepPlace: false);
        }
    }
}
