/*
 * Renders the world as one camera sees it. Draw prepares first: lamp map, culling, shadow maps,
 * the block of view data for the shaders, and a sorted draw list. DrawScene then goes from solids
 * over occlusion, grass and sky to see-through things, before softening and bloom. Finish makes
 * the final image from the targets and reads the two fields that Draw sets for its camera, so it
 * has to follow that camera's Draw. The counters describe the list as the latest Draw left it.
 */
using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>The world from one camera, pass by pass.</summary>
internal sealed class WorldPass
{
    private const float VignetteStrength = 0.34f;

    private readonly View _view = new();
    private readonly CullingContext _culling = new();
    private readonly DrawList _list = new();
    private readonly ScenePass _scene = new();
    private readonly LampPass _lamps = new();
    private readonly FootprintPass _footprints = new();
    private readonly FinishPass _finish = new();
    private readonly GpuProgram _sky = new("sky");
    private readonly GpuTexture _clouds = CloudPicture.Make(),
        _noise = NoisePicture.Make();
    private readonly GpuBuffer _data = new(changesOften: true);
    private readonly ShadowPass _shadows = new(GraphicsSettings.ShadowSize);
    /// <summary>
    /// Set anew by Draw and read again by Finish. When true, footprints, occlusion, softening and
    /// bloom are all left out.
    /// </summary>
    private bool _isPlain;
    /// <summary>
    /// Zero means that nothing is softened: Draw then skips DrawSoft, and Finish passes the zero
    /// on.
    /// </summary>
    private float _sharpUntil;

    public Backdrop Backdrop => field ??= new(_finish);

    public int Triangles => _list.ReadAllTriangles();
    public int Instances => _list.InstanceCount + _list.Batches.Sum(static b => b.ReadBack().Copies);
    public int Commands => _list.Commands.Count + _list.Batches.Count;
    public int Batches => _list.Batches.Count;
    public int ShadowTriangles => _shadows.NearTriangles;
    /// <summary>
    /// Commands are listed whatever their count, but a batch whose copies were all culled is
    /// dropped.
    /// </summary>
    public IEnumerable<(Mesh Mesh, MaterialKind Kind, int Copies)> DrawnMeshes =>
        _list
            .Commands.Select(static c => (c.Mesh, c.Material.Kind, c.Count))
            .Concat(_list.Batches.Select(static b => (b.Mesh, b.Material.Kind, b.ReadBack().Copies)).Where(static b => b.Copies > 0));

    /// <param name="aspect">Of what it is shown in. The targets' own is a little off, as their sides are rounded.</param>
    public void Draw(Camera camera, SceneTargets targets, float aspect, float scale, bool wholly)
    {
        // Either switch is enough: the player's setting or the camera's own.
        _isPlain = !GraphicsSettings.PostProcessing || !camera.PostProcessing;
        _sharpUntil = _isPlain || GraphicsSettings.BlockyUpscaling ? 0 : camera.SharpUntil;
        camera.SetView(_view, aspect);

        // A lamp behind a building still lights the ground beside it.
        _lamps.Draw(_view);
        _scene.Begin(_lamps.HasLight);
        PassClock.Lap("lamp map");
        // Has to stay below the lamp map, which needs the hidden things; culling, shadows and the
        // draw list use the narrowed view.
        _view.LeaveOutHidden();
        CullBatches(camera, targets, wholly);
        if (GraphicsSettings.ShadowDistance > 0)
            _shadows.Draw(_view);
        PassClock.Lap("shadows");

        // Needs the lamps drawn and the shadows aimed, since it copies their area, matrices and
        // size.
        SendData(camera, targets, aspect);
        // The list is reused from draw to draw, so it is emptied first. It is sorted only once all
        // sources have added to it, and sent after that, so that the sent order is the sorted one.
        _list.Clear();
        _list.AddBatches(CullingViewKind.Camera, 0, areCounted: !camera.DrawsOwnSolidsFirst);
        DrawSources.AddAllTo(_list, _view);
        Renderer.AddOnce(_list, _view, camera);
        _list.Sort();
        _list.Send();
        if (!_isPlain)
            _footprints.Collect(_list, _view.Eye);
        PassClock.Lap("culling");

        DrawScene(camera, targets);
        if (_sharpUntil > 0)
            _finish.DrawSoft(targets, _sharpUntil);
        if (_isPlain || !GraphicsSettings.Bloom)
            return;
        _finish.DrawBloom(targets, scale);
        PassClock.Lap("bloom");
    }

    /// <summary>The camera first: the levels of the shadows follow its view.</summary>
    private void CullBatches(Camera camera, SceneTargets targets, bool wholly)
    {
        _culling.SetCamera(camera, _view);
        BatchGroup.CullAll(_culling);
        if (GraphicsSettings.ShadowDistance > 0)
            BatchGroup.CullAll(AimShadows(camera, wholly));
        PassClock.Lap("chunk culling");
        // These passes run when both cullings are done, but before Draw renders the shadow maps.
        camera.RunPasses(PassPoint.BeforeShadows, targets.Depth);
    }

    /// <summary>The land lies behind all else.</summary>
    private void DrawSolid(Camera camera, SceneTargets targets)
    {
        if (camera.DrawsOwnSolidsFirst)
        {
            _scene.DrawModels(_list);
            _scene.DrawLand(_list);
            // At this point the depth holds models and land, but not yet the batches.
            camera.RunPasses(PassPoint.AfterOwnSolids, targets.Depth);
            _scene.DrawSolidBatches(_list);
        }
        else
        {
            _scene.DrawModelsAndBatches(_list);
            _scene.DrawLand(_list);
        }
        PassClock.Lap("models");
        camera.RunPasses(PassPoint.AfterSolids, targets.Depth);
    }

    private void DrawScene(Camera camera, SceneTargets targets)
    {
        _scene.Compile(_list);
        targets.Scene.Bind();
        Gpu.UseOpaqueState();
        // Only depth is cleared. Old colours stay in the target until the solids and the sky are
        // drawn over them.
        Gpu.GL.Clear(ClearBufferMask.DepthBufferBit);
        BindMaps();
        DrawSolid(camera, targets);
        if (!_isPlain)
        {
            // Before the grass, whose blades would each darken the ground around them.
            _finish.DrawOcclusion(targets, _footprints);
            PassClock.Lap("occlusion");
            // Occlusion has its own drawing in between, so target and maps are bound again rather
            // than relying on what it left.
            targets.Scene.Bind();
            BindMaps();
        }
        _scene.DrawGrass(_list);
        PassClock.Lap("grass");
        DrawSky();
        PassClock.Lap("sky");
        _scene.DrawSeeThrough(_list);
        PassClock.Lap("see-through");
    }

    /// <summary>
    /// Slot 3 is shared: the noise goes there now, and DrawSky later replaces it with the clouds.
    /// </summary>
    private void BindMaps()
    {
        _shadows.Bind();
        _lamps.Bind();
        _noise.Bind(3);
        _list.Bind();
    }

    /// <summary>Into a target, or the window, of this size.</summary>
    public void Finish(SceneTargets targets, GpuTarget? target, int width, int height)
    {
        _finish.DrawFinal(targets, _isPlain, _sharpUntil, target, width, height);
        PassClock.Lap("final");
    }

    private CullingContext AimShadows(Camera camera, bool wholly)
    {
        // The setting may have changed since the last draw, so the size is settled before aiming,
        // and SendData then sends the texel size that belongs to it.
        _shadows.Resize(GraphicsSettings.ShadowSize);
        return _shadows.Aim(camera, _view, wholly);
    }

    private void SendData(Camera camera, SceneTargets targets, float aspect)
    {
        var data = new ViewData { ToScreen = _view.ToScreen, Eye = new(_view.Eye, camera.Near) };
        // Left empty, the matrices lead nowhere, and everything is in the sun.
        if (GraphicsSettings.ShadowDistance > 0)
            (data.ToNearShadow, data.ToFarShadow) = (_shadows.ToNear, _shadows.ToFar);
        Daylight.Fill(ref data);
        PressesPlants.Fill(ref data);
        // The switches come after the fills, so that these can't undo them.
        if (!GraphicsSettings.Bloom)
            data.CloudShade.W = 0;
        if (!GraphicsSettings.WhiteBalance)
            data.ShadowTint = data.HighlightTint = Vector4.One;
        // Must follow the white balance, which sets all four parts to one. With white balance off
        // and the vignette on, the tint ends as 1, 1, 1, 0.34.
        data.ShadowTint.W = GraphicsSettings.Vignette ? VignetteStrength : 0;
        if (!GraphicsSettings.Fog)
            data.GroundAmbient.W = 0;
        var half = camera.HalfHeight;
        data.LampArea = _lamps.Area;
        data.Picture = new(targets.Width, targets.Height, 1f / targets.Width, 1f / targets.Height);
        // Right and Up are scaled to half the view at distance one, so Forward plus x times Right
        // plus y times Up, with x and y from -1 to 1, reaches any point of the picture. A half
        // height of 0.5 and an aspect of 2 give lengths of 1 and 0.5.
        data.Right = new(_view.Right * (half * aspect), _shadows.FarLayer);
        data.Up = new(_view.Up * half, 1f / _shadows.Size);
        data.Forward = new(_view.Forward, 0);
        _data.Replace<ViewData>(new(ref data));
        Gpu.GL.BindBufferBase(BufferTargetARB.UniformBuffer, 0, _data.Id);
    }

    private void DrawSky()
    {
        var gl = Gpu.GL;
        Gpu.UseOpaqueState();
        // Equal depth passes too, and a greater stored depth hides the sky. As depth isn't
        // written, the see-through things are tested against what was there before.
        gl.DepthFunc(DepthFunction.Gequal);
        gl.DepthMask(false);
        gl.Disable(EnableCap.CullFace);
        _clouds.Bind(3);
        _sky.Use();
        _finish.DrawCover();
    }
}
