using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>
/// A map of the light that all lamps throw on the ground around the camera. Every surface reads it once, so that the number
/// of lamps costs nothing.
/// </summary>
internal sealed class LampPass
{
    private const int Size = 512;
    private const float Width = 260;
    private readonly GpuProgram _program = new("lamp");
    private readonly GpuTarget _map = new(new GpuTexture(TextureKind.Light, Size, Size));
    private readonly GpuBuffer _buffer = new(changesOften: true);
    private readonly List<Instance> _lamps = [];
    private bool _hasDrawn;

    /// <summary>Corner x and z, and 1 / width.</summary>
    public Vector4 Area { get; private set; }
    public bool HasLight { get; private set; }

    public void Draw(View camera)
    {
        var flat = new Vector3(camera.Forward.X, 0, camera.Forward.Z);
        var centre = camera.Eye + (flat * 90);
        const float pixel = Width / Size;
        var corner = new Vector2(MathF.Round(centre.X / pixel) * pixel, MathF.Round(centre.Z / pixel) * pixel) - new Vector2(Width / 2);
        Collect(corner);
        Area = new(corner, 1 / Width, 0);
        HasLight = _lamps.Count > 0;
        if (!HasLight && _hasDrawn)
            return;
        // One without light, or the shader would hold up the first dusk.
        if (!HasLight)
            _lamps.Add(default);
        _hasDrawn = true;

        var gl = Gpu.GL;
        Gpu.UseFlatState();
        _map.Bind();
        gl.ClearColor(0, 0, 0, -1000);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.One);
        gl.BlendEquationSeparate(BlendEquationModeEXT.FuncAdd, BlendEquationModeEXT.Max);
        _buffer.Replace<Instance>(CollectionsMarshal.AsSpan(_lamps));
        MeshStore.BindInstances(_buffer, null);
        _program.Set("area", Area);
        _program.Use();
        MeshStore.Draw(DiscMesh.Disc, 0, _lamps.Count);
        gl.BlendEquation(BlendEquationModeEXT.FuncAdd);
        gl.Disable(EnableCap.Blend);
    }

    public void Bind() => _map.Color!.Bind(2);

    private void Collect(Vector2 corner)
    {
        _lamps.Clear();
        foreach (var group in LampGroup.All)
        {
            if (!group.IsLit)
                continue;
            var brightness = group.Brightness;
            foreach (ref readonly var lamp in group.Placed())
                Add(lamp, brightness, corner);
        }
    }

    private void Add(in LampLight lamp, float brightness, Vector2 corner)
    {
        var (x, z, r) = (lamp.Position.X - corner.X, lamp.Position.Z - corner.Y, lamp.Radius);
        if (r <= 0 || x < -r || z < -r || x > Width + r || z > Width + r)
            return;
        var light = lamp.Light * brightness;
        _lamps.Add(
            new()
            {
                ToX = new(lamp.Position.X, lamp.Position.Z, lamp.Position.Y - lamp.Height, lamp.Radius),
                ToY = new(light, 0),
                ToZ = new(lamp.Beam.X, lamp.Beam.Y, 0, 0),
            }
        );
    }
}
