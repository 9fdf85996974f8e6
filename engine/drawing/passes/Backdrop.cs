namespace Quarnby.Engine;

/// <summary>The world as it was when a window hid it: small and out of focus.</summary>
internal sealed class Backdrop(FinishPass finish)
{
    /// <summary>Pixels of the screen along a side of one of the picture's.</summary>
    private const int Coarseness = 4;

    /// <summary>The height of a screen whose blur is one step wide.</summary>
    private const float BlurHeight = 1080;

    private GpuTarget? _picture,
        _aside;
    private (Camera? Camera, int Number, int Width, int Height) _taken;

    public bool IsOf(Camera camera) => _taken == Now(camera);

    /// <summary>Of the view that was drawn last.</summary>
    public void Take(Camera camera, WorldPass world, SceneTargets targets)
    {
        if ((_taken.Width, _taken.Height) != (Screen.Width, Screen.Height))
        {
            _picture?.Dispose();
            _aside?.Dispose();
            (_picture, _aside) = (Make(), Make());
        }
        _taken = Now(camera);
        world.Finish(targets, _picture!, _picture!.Width, _picture.Height);
        Gpu.UseFlatState();
        var step = Screen.Height / BlurHeight;
        finish.Blur(_picture, _aside!, new Vector2(step, 0));
        finish.Blur(_aside!, _picture, new Vector2(0, step));
        finish.Blur(_picture, _aside!, new Vector2(step, 0));
        finish.Blur(_aside!, _picture, new Vector2(0, step));
    }

    /// <summary>Over whatever is bound.</summary>
    public void Draw(float share) => finish.Cover(_picture!, share);

    private static (Camera, int, int, int) Now(Camera camera) => (camera, HidesWorld.PictureNumber, Screen.Width, Screen.Height);

    private static GpuTarget Make() =>
        new(new GpuTexture(TextureKind.Color, Math.Max(1, Screen.Width / Coarseness), Math.Max(1, Screen.Height / Coarseness)));
}
