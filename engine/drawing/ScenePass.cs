using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>Draws the commands of a view with the shaders of their materials.</summary>
internal sealed class ScenePass
{
    private readonly MaterialProgram _standard = new("surface"),
        _skinned = new("surface", "SKIN"),
        _glass = new("surface", "GLASS"),
        _body = new("surface", "BODY");
    private readonly MaterialProgram _grass = new("grass"),
        _ground = new("ground"),
        _water = new("water"),
        _unlit = new("unlit");
    private readonly MaterialProgram _particle = new("disc"),
        _halo = new("disc", "HALO");

    public void DrawSolid(DrawList list)
    {
        Gpu.UseOpaqueState();
        foreach (var command in list.Commands)
            if (command.Material.Kind < MaterialKind.Grass)
                Draw(command);
    }

    public void DrawGrass(DrawList list)
    {
        Gpu.UseOpaqueState();
        foreach (var command in list.Commands)
            if (command.Material.Kind == MaterialKind.Grass)
                Draw(command);
    }

    public void DrawSeeThrough(DrawList list)
    {
        var gl = Gpu.GL;
        Gpu.UseOpaqueState();
        gl.DepthMask(false);
        gl.Enable(EnableCap.Blend);
        foreach (var command in list.Commands)
        {
            if (!command.Material.IsSeeThrough)
                continue;
            // The alpha of the picture says what glows, and stays as it is.
            if (command.Material.Kind == MaterialKind.Halo)
                gl.BlendFuncSeparate(BlendingFactor.One, BlendingFactor.One, BlendingFactor.One, BlendingFactor.One);
            else
                gl.BlendFuncSeparate(
                    BlendingFactor.SrcAlpha,
                    BlendingFactor.OneMinusSrcAlpha,
                    BlendingFactor.Zero,
                    BlendingFactor.OneMinusSrcAlpha
                );
            Draw(command);
        }
        Gpu.UseOpaqueState();
    }

    private void Draw(DrawCommand command)
    {
        ProgramFor(command).Use(command.Material, command.Values);
        var bothSides = command.Material.Kind == MaterialKind.Grass;
        if (bothSides)
            Gpu.GL.Disable(EnableCap.CullFace);
        MeshStore.Draw(command.Mesh, command.First, command.Count);
        if (bothSides)
            Gpu.GL.Enable(EnableCap.CullFace);
    }

    private MaterialProgram ProgramFor(DrawCommand command) =>
        command.Material.Kind switch
        {
            MaterialKind.Body => _body,
            MaterialKind.Grass => _grass,
            MaterialKind.Ground => _ground,
            MaterialKind.Water => _water,
            MaterialKind.Glass => _glass,
            MaterialKind.Unlit => _unlit,
            MaterialKind.Particle => _particle,
            MaterialKind.Halo => _halo,
            _ => command.Mesh.Skin is null ? _standard : _skinned,
        };
}
