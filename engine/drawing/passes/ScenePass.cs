using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>Draws the commands of a view with the shaders of their materials.</summary>
internal sealed class ScenePass
{
    private const int AllBands = -1,
        LastNearBand = 1;

    /// <summary>Metres at which the bands of <see cref="DrawModelsAndBatches"/> end; the last has no end.</summary>
    private static readonly float[] BandEnds = [20, 40, 80, 160];

    private readonly MaterialPrograms _programs = new();

    public void Begin(bool hasLamps) => _programs.Begin(hasLamps);

    /// <summary>Has the driver compile the shaders that are new all together, before any of them is waited for.</summary>
    public void Compile(DrawList list)
    {
        foreach (var command in list.Commands)
            _programs.For(command);
        foreach (ref readonly var draw in CollectionsMarshal.AsSpan(list.Batches))
            _programs.For(draw);
    }

    public void DrawModels(DrawList list) => Draw(list, MaterialKind.Standard, MaterialKind.Body);

    public void DrawLand(DrawList list) => Draw(list, MaterialKind.Ground, MaterialKind.Water);

    public void DrawSolidBatches(DrawList list) => DrawBatches(list, MaterialKind.Standard, MaterialKind.Water);

    /// <summary>
    /// Near to far, so that what either hides of the other costs little; in bands, for the two have different shaders. A software
    /// renderer fills no pixel until it is told to: twice on the way, for then all cores work while this one prepares the rest.
    /// </summary>
    public void DrawModelsAndBatches(DrawList list)
    {
        for (var band = 0; band <= BandEnds.Length; band++)
        {
            Draw(list, MaterialKind.Standard, MaterialKind.Body, band);
            DrawBatches(list, MaterialKind.Standard, MaterialKind.Water, band);
            if (Gpu.IsSoftware && (band == LastNearBand || band == BandEnds.Length))
                Gpu.GL.Flush();
        }
    }

    public void DrawGrass(DrawList list)
    {
        DrawBatches(list, MaterialKind.Grass, MaterialKind.TextureGrass);
        Draw(list, MaterialKind.Grass, MaterialKind.TextureGrass);
    }

    public void DrawSeeThrough(DrawList list)
    {
        DrawBatches(list, MaterialKind.Glass, MaterialKind.Halo);
        Draw(list, MaterialKind.Glass, MaterialKind.Halo);
        Gpu.UseOpaqueState();
    }

    private void Draw(DrawList list, MaterialKind first, MaterialKind last, int band = AllBands)
    {
        MaterialKind? prepared = null;
        foreach (var command in list.Commands)
        {
            var material = command.Material;
            if (material.Kind < first || material.Kind > last || !IsIn(band, command.Nearest))
                continue;
            if (prepared != material.Kind)
                prepared = UseStateFor(material);
            var program = _programs.For(command);
            Draw(command, program);
            if (!program.OwesTwinDraw())
                continue;
            HideDraws(true);
            Draw(command, program.Twin!);
            HideDraws(false);
        }
    }

    private static void Draw(DrawCommand command, MaterialProgram program)
    {
        program.Use(command.Material, command.Values);
        MeshStore.Draw(command.Mesh, command.First, command.Count);
    }

    private void DrawBatches(DrawList list, MaterialKind first, MaterialKind last, int band = AllBands)
    {
        MaterialKind? prepared = null;
        (MaterialProgram, Batch)? bound = null;
        foreach (ref readonly var draw in CollectionsMarshal.AsSpan(list.Batches))
        {
            if (draw.Material.Kind < first || draw.Material.Kind > last || !IsIn(band, draw.SortingDistance))
                continue;
            if (prepared != draw.Material.Kind)
                prepared = UseStateFor(draw.Material);
            var program = _programs.For(draw);
            Draw(draw, program, bindsBatch: bound != (program, draw.Batch));
            bound = (program, draw.Batch);
            if (!program.OwesTwinDraw())
                continue;
            HideDraws(true);
            Draw(draw, program.Twin!, bindsBatch: true);
            HideDraws(false);
        }
    }

    private static void Draw(in BatchDraw draw, MaterialProgram program, bool bindsBatch)
    {
        program.Use(draw.Material, null);
        if (bindsBatch)
            draw.Batch.BindFor(program.Program);
        draw.Draw();
    }

    private static void HideDraws(bool isHidden)
    {
        if (isHidden)
            Gpu.GL.Enable(EnableCap.ScissorTest);
        else
            Gpu.GL.Disable(EnableCap.ScissorTest);
    }

    private static bool IsIn(int band, float distance)
    {
        var own = 0;
        while (own < BandEnds.Length && distance >= BandEnds[own])
            own++;
        return band == AllBands || band == own;
    }

    private static MaterialKind UseStateFor(Material material)
    {
        var gl = Gpu.GL;
        Gpu.UseOpaqueState();
        if (material.Kind is MaterialKind.Grass or MaterialKind.TextureGrass)
            gl.Disable(EnableCap.CullFace);
        if (!material.IsSeeThrough)
            return material.Kind;
        gl.DepthMask(false);
        gl.Enable(EnableCap.Blend);
        // The alpha of the picture says what glows, and stays as it is.
        if (material.Kind == MaterialKind.Halo)
            gl.BlendFuncSeparate(BlendingFactor.One, BlendingFactor.One, BlendingFactor.One, BlendingFactor.One);
        else
            gl.BlendFuncSeparate(
                BlendingFactor.SrcAlpha,
                BlendingFactor.OneMinusSrcAlpha,
                BlendingFactor.Zero,
                BlendingFactor.OneMinusSrcAlpha
            );
        return material.Kind;
    }
}
