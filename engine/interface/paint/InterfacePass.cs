using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>Draws the canvases over the finished picture, one call for each as a rule.</summary>
internal sealed class InterfacePass
{
    private const float LightByDay = 0.9f,
        LightAtNight = 0.3f;

    /// <summary>One for each <see cref="QuadClass"/>.</summary>
    private readonly GpuProgram[] _onScreen =
    [
        new("interface", "FLAT"),
        new("interface", "GLYPH"),
        new("interface", "BOX"),
        new("interface", "RING"),
        new("interface"),
    ];
    private readonly GpuProgram[] _inWorld =
    [
        new("interface", "FLAT", "IN_WORLD"),
        new("interface", "GLYPH", "IN_WORLD"),
        new("interface", "BOX", "IN_WORLD"),
        new("interface", "RING", "IN_WORLD"),
        new("interface", "IN_WORLD"),
    ];
    private readonly Painter _painter = new();
    private readonly List<Canvas> _boards = [];
    private int _generation;

    /// <summary>Works out what there is to draw, and may take pictures for it, which binds other targets.</summary>
    public void Paint(Camera? camera, bool wholly)
    {
        Interface.Arrange();
        // Painting may empty the full atlas, and what was painted before then has to be painted again: at most a few
        // times, in case one screen needs more than there is room for.
        for (var round = 0; round < 3; round++)
        {
            var isAnew = _generation != Atlas.Generation;
            _generation = Atlas.Generation;
            foreach (var canvas in Interface.CanvasesInOrder)
            {
                if (!canvas.IsSorted || !canvas.IsVisibleInTree)
                    continue;
                var unit = canvas.Root.IsInWorld ? canvas.Root.FollowCamera(camera) : Interface.PixelsPerUnit;
                if (unit < Canvas.LeastPixelsPerUnit)
                    continue;
                if (canvas.IsPictureStale || isAnew || canvas.PaintedUnit != unit)
                    _painter.Paint(canvas, unit, wholly);
                canvas.PaintedUnit = unit;
            }
            if (_generation == Atlas.Generation)
                return;
        }
    }

    /// <summary>Into whatever is bound, what was painted before. Without a camera there are no boards in the world.</summary>
    public void Draw(Camera? camera, GpuTexture? depth)
    {
        var gl = Gpu.GL;
        Gpu.UseFlatState();
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        VertexLayout.Empty.Use();
        Atlas.Bind();
        if (camera is not null && depth is not null)
            DrawWorld(camera, depth);
        DrawScreen();
        gl.Disable(EnableCap.Blend);
    }

    private void DrawScreen()
    {
        var toPicture = Matrix4x4.CreateScale(2f / Screen.Width, 2f / Screen.Height, 1) * Matrix4x4.CreateTranslation(-1, -1, 0);
        foreach (var program in _onScreen)
            program.Set("toPicture", toPicture);
        foreach (var canvas in Interface.CanvasesInOrder)
            if (IsDrawn(canvas) && !canvas.Root.IsInWorld)
                Draw(_onScreen, canvas.Quads);
    }

    private void DrawWorld(Camera camera, GpuTexture depth)
    {
        var toPicture = camera.Matrix((float)Screen.Width / Screen.Height);
        foreach (var program in _inWorld)
            program.Set("pictureSize", new Vector2(Screen.Width, Screen.Height));
        depth.Bind(3);
        _boards.Clear();
        foreach (var canvas in Interface.CanvasesInOrder)
            if (IsDrawn(canvas) && canvas.Root is { IsInWorld: true, PixelsPerUnit: >= Canvas.LeastPixelsPerUnit })
                _boards.Add(canvas);
        // The nearest comes last and so lies on top.
        _boards.Sort(static (a, b) => a.Root != b.Root ? b.Root.Distance.CompareTo(a.Root.Distance) : a.ShownOrder.CompareTo(b.ShownOrder));
        foreach (var canvas in _boards)
        {
            var fromBoard = Matrix4x4.CreateScale(1 / canvas.Root.PixelsPerUnit) * canvas.Root.Node.Matrix * toPicture;
            var light = canvas.Root.TakesLight ? Maths.Lerp(LightByDay, LightAtNight, Daylight.Lamps) : 1;
            foreach (var program in _inWorld)
            {
                program.Set("toPicture", fromBoard);
                program.Set("light", light);
            }
            Draw(_inWorld, canvas.Quads);
        }
    }

    private static bool IsDrawn(Canvas canvas) => canvas.IsSorted && canvas.IsVisibleInTree && !canvas.Quads.IsEmpty;

    private static void Draw(GpuProgram[] programs, QuadList quads)
    {
        quads.Bind();
        foreach (var part in quads.Parts)
        {
            if (part.Own is { IsDestroyed: true })
                continue;
            part.Own?.OwnTexture.Bind(2);
            var program = programs[(int)part.Class];
            program.Use();
            program.Set("firstQuad", part.Start);
            Gpu.GL.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, 4, (uint)part.Count);
        }
    }
}
