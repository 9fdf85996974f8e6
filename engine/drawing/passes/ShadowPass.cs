using System.Diagnostics.CodeAnalysis;
using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>
/// Two maps of what the sun sees: a sharp one around the camera and a wide one for the rest. The wide one is redrawn a part
/// a frame behind the last one, for at once it would be a visible hitch. All three are layers of one picture.
/// </summary>
internal sealed class ShadowPass : IDisposable
{
    private const float NearWidth = 56,
        NearAhead = 25;
    private const int FarFrames = 12;

    /// <summary>
    /// By how much of its own depth in a pixel of the map a surface is drawn farther from the sun. Round an edge, where its light bends,
    /// it would shade itself in dashes.
    /// </summary>
    private const float SlopeShare = 1;

    private readonly GpuProgram _solid = new("shadow"),
        _skinned = new("shadow", "SKIN"),
        _batched = new("shadow", "BATCH"),
        _fading = new("shadow", "BATCH", "FADE");
    private readonly CullingContext _culling = new();
    private readonly DrawList _nearList = new(),
        _farList = new();
    private readonly View _view = new();
    private GpuTexture _maps;
    private GpuTarget[] _layers;
    private Matrix4x4 _toNearMap,
        _toNextFar;
    private int _far = 1;
    private Vector3 _farCentre,
        _sun;
    private int _drawnCommands,
        _farFrame,
        _farParts;

    public int Size => _maps.Width;
    public Matrix4x4 ToNear { get; private set; }
    public Matrix4x4 ToFar { get; private set; }

    /// <summary>Which layer the wide map is; the sharp one is the first.</summary>
    public int FarLayer => _far;
    public int NearTriangles => _nearList.ReadAllTriangles();

    private static float FarWidth => GraphicsSettings.ShadowDistance * 2;

    public ShadowPass(int size) => MakeMaps(size);

    public void Resize(int size)
    {
        if (size == Size)
            return;
        FreeMaps();
        MakeMaps(size);
        // Has the wide one drawn at once, as at the start.
        _sun = default;
    }

    /// <summary>
    /// Places the maps for this frame, and answers the sun's view for the batches. Their buffers are filled anew in each frame, so
    /// they come into the wide map strip by strip and not command by command.
    /// </summary>
    public CullingContext Aim(Camera camera, View view, bool wholly)
    {
        var centre = view.Eye + (FlatForward(view) * 120);
        var isStale = TurnSun() || wholly || Vector3.Distance(centre, _farCentre) > 150;
        _farParts = isStale ? 1 : FarFrames;
        if (isStale)
            _farFrame = 0;
        if (_farFrame == 0)
            (_farCentre, _toNextFar) = (centre, MatrixAround(centre, FarWidth));
        _toNearMap = MatrixAround(view.Eye + (FlatForward(view) * NearAhead), NearWidth);

        _culling.Begin(CullingViewKind.Light, camera, view.Eye);
        _culling.LightToWorld = Matrix4x4.CreateWorld(default, -_sun, UpOf(_sun));
        _culling.AddSplit(_toNearMap, -1, 1, outlivesView: false);
        _culling.AddSplit(_toNextFar, (2f * _farFrame / _farParts) - 1, (2f * (_farFrame + 1) / _farParts) - 1, outlivesView: true);
        return _culling;
    }

    public void Draw(View camera)
    {
        Gpu.UseOpaqueState();
        Gpu.GL.Enable(EnableCap.PolygonOffsetFill);
        Gpu.GL.PolygonOffset(-SlopeShare, 0);
        DrawNear(camera);
        if (_farFrame == 0)
            BeginFar(camera);
        DrawFarPart();
        Gpu.GL.Disable(EnableCap.PolygonOffsetFill);
    }

    public void Bind() => _maps.Bind(0);

    /// <summary>
    /// Shadows follow the sun in small steps: turned a little in each frame, their edges would shimmer all day. True when it is
    /// elsewhere altogether.
    /// </summary>
    private bool TurnSun()
    {
        const float step = 0.99999f,
            leap = 0.995f;
        var now = Vector3.Normalize(Daylight.SunDirection);
        var same = Vector3.Dot(now, _sun);
        if (same < step)
            _sun = now;
        return same < leap;
    }

    private void DrawNear(View camera)
    {
        ToNear = _toNearMap * ToTexture;
        _view.SetShadow(camera, _toNearMap, NearWidth * 3);
        Fill(_nearList);
        _layers[0].Bind();
        Gpu.GL.Clear(ClearBufferMask.DepthBufferBit);
        DrawBatches(_nearList, _toNearMap, split: 0);
        DrawCommands(_nearList, _toNearMap, 0, _nearList.Commands.Count);
    }

    private void BeginFar(View camera)
    {
        _view.SetShadow(camera, _toNextFar, FarWidth);
        _drawnCommands = 0;
        Fill(_farList);
        _layers[3 - _far].Bind();
        Gpu.GL.Clear(ClearBufferMask.DepthBufferBit);
    }

    private void DrawFarPart()
    {
        _farFrame++;
        _layers[3 - _far].Bind();
        var end = _farList.Commands.Count * _farFrame / _farParts;
        DrawBatches(_farList, _toNextFar, split: 1);
        DrawCommands(_farList, _toNextFar, _drawnCommands, end);
        _drawnCommands = end;
        if (_farFrame < _farParts)
            return;
        (_far, _farFrame) = (3 - _far, 0);
        ToFar = _toNextFar * ToTexture;
    }

    private void Fill(DrawList list)
    {
        list.Clear();
        DrawSources.AddAllTo(list, _view);
        list.Sort();
        list.Send();
    }

    private void DrawCommands(DrawList list, in Matrix4x4 toMap, int from, int to)
    {
        if (from >= to)
            return;
        list.Bind();
        _solid.Set("toMap", toMap);
        _skinned.Set("toMap", toMap);
        for (var i = from; i < to; i++)
        {
            var command = list.Commands[i];
            if (!command.Material.CastsShadow)
                continue;
            (command.Mesh.Skin is null ? _solid : _skinned).Use();
            MeshStore.Draw(command.Mesh, command.First, command.Count);
        }
    }

    private void DrawBatches(DrawList list, in Matrix4x4 toMap, int split)
    {
        list.AddBatches(CullingViewKind.Light, split, areCounted: true);
        (GpuProgram, Batch)? bound = null;
        foreach (var draw in list.Batches)
        {
            if (!draw.Material.CastsShadow)
                continue;
            var program = draw.Fades ? _fading : _batched;
            if (bound != (program, draw.Batch))
            {
                program.Use();
                program.Set("toMap", toMap);
                draw.Batch.BindFor(program);
                bound = (program, draw.Batch);
            }
            draw.Draw();
        }
    }

    private static Vector3 UpOf(Vector3 forward) => MathF.Abs(forward.Y) > 0.99f ? Vector3.UnitZ : Vector3.UnitY;

    private static Vector3 FlatForward(View camera)
    {
        var flat = new Vector3(camera.Forward.X, 0, camera.Forward.Z);
        return flat.Length() < 0.05f ? Vector3.Zero : Vector3.Normalize(flat);
    }

    /// <summary>Moves in whole pixels of the map, or edges of shadows would crawl.</summary>
    private Matrix4x4 MatrixAround(Vector3 centre, float width)
    {
        var forward = _sun;
        var right = Vector3.Normalize(Vector3.Cross(UpOf(forward), forward));
        var up = Vector3.Cross(forward, right);
        var pixel = width / Size;
        var x = MathF.Round(Vector3.Dot(centre, right) / pixel) * pixel;
        var y = MathF.Round(Vector3.Dot(centre, up) / pixel) * pixel;
        var z = Vector3.Dot(centre, forward);
        var depth = Math.Max(300, width * 1.5f);
        var (s, d) = (2 / width, -1 / depth);
        return new(
            right.X * s,
            up.X * s,
            forward.X * d,
            0,
            right.Y * s,
            up.Y * s,
            forward.Y * d,
            0,
            right.Z * s,
            up.Z * s,
            forward.Z * d,
            0,
            -x * s,
            -y * s,
            0.5f - (z * d),
            1
        );
    }

    private static readonly Matrix4x4 ToTexture = new(0.5f, 0, 0, 0, 0, 0.5f, 0, 0, 0, 0, 1, 0, 0.5f, 0.5f, 0, 1);

    [MemberNotNull(nameof(_maps), nameof(_layers))]
    private void MakeMaps(int size)
    {
        _maps = new(TextureKind.Shadow, size, size, layers: 3);
        _layers = [GpuTarget.LayerOf(_maps, 0), GpuTarget.LayerOf(_maps, 1), GpuTarget.LayerOf(_maps, 2)];
    }

    private void FreeMaps()
    {
        foreach (var layer in _layers)
            layer.Dispose();
    }

    public void Dispose()
    {
        FreeMaps();
        _nearList.Dispose();
        _farList.Dispose();
        _solid.Dispose();
        _skinned.Dispose();
        _batched.Dispose();
        _fading.Dispose();
    }
}
