/*
 * Draws the finest level of one model into a target, seen from an angle the caller chooses and
 * from just far enough to hold it whole. Draw derives the axes of the view, lets Fit find the eye,
 * fills the view's data with LightStudio and sends it before the mesh is drawn. Buffer and list
 * are kept between calls and overwritten by each.
 */
using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>Draws one model in the light of a studio.</summary>
internal sealed class ModelPass
{
    /// <summary>
    /// Half the picture's height at a distance of 1, so the view opens about 23 degrees upright.
    /// </summary>
    private const float HalfHeight = 0.2f;
    private readonly MaterialProgram _program = new("surface", "STUDIO");
    private readonly GpuBuffer _data = new(changesOften: true);
    private readonly DrawList _list = new();

    public void Draw(Model model, GpuTarget target, Color? paint, float turn, float above)
    {
        var mesh = model.Levels[0];
        var look = Maths.FromAngles(new(above, 180 + turn, 0));
        var (right, up, forward) = (
            Vector3.Transform(Vector3.UnitX, look),
            Vector3.Transform(Vector3.UnitY, look),
            Vector3.Transform(Vector3.UnitZ, look)
        );
        var aspect = (float)target.Width / target.Height;
        var eye = Fit(mesh, right, up, forward, aspect);

        var data = new ViewData { ToScreen = Camera.Project(eye, right, up, forward, HalfHeight, aspect, 0.05f), Eye = new(eye, 0.05f) };
        data.Right = new(right * (HalfHeight * aspect), 0);
        data.Up = new(up * HalfHeight, 0);
        data.Forward = new(forward, 0);
        LightStudio(ref data, right, up, forward);
        _data.Replace<ViewData>(new(ref data));
        Gpu.GL.BindBufferBase(BufferTargetARB.UniformBuffer, 0, _data.Id);

        // The list still holds the mesh of the last call.
        _list.Clear();
        _list.Add(mesh, Material.Standard, new Instance(Matrix4x4.Identity, paint, 0), 0);
        _list.Sort();
        _list.Send();
        target.Bind();
        Gpu.UseOpaqueState();
        // Alpha 0 leaves the background transparent.
        Gpu.GL.ClearColor(0, 0, 0, 0);
        Gpu.GL.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        _list.Bind();
        _program.Use(Material.Standard, null);
        MeshStore.Draw(mesh, 0, 1);
    }

    /// <summary>Where the whole model just fills the picture.</summary>
    private static Vector3 Fit(Mesh mesh, Vector3 right, Vector3 up, Vector3 forward, float aspect)
    {
        // Leaves a margin of 3 percent on either side in the tighter direction.
        const float filled = 0.94f;
        var (halfUp, halfRight) = (HalfHeight * filled, HalfHeight * aspect * filled);
        // The edges of the view are planes; each goes through the corner that lies farthest out.
        float left = float.MaxValue,
            low = float.MaxValue,
            rightmost = float.MinValue,
            top = float.MinValue;
        // Needs at least one vertex, or the extremes keep their starting values.
        foreach (ref readonly var vertex in mesh.Vertices.AsSpan())
        {
            var (x, y, z) = (Vector3.Dot(vertex.Position, right), Vector3.Dot(vertex.Position, up), Vector3.Dot(vertex.Position, forward));
            (left, rightmost) = (Math.Min(left, x + (z * halfRight)), Math.Max(rightmost, x - (z * halfRight)));
            (low, top) = (Math.Min(low, y + (z * halfUp)), Math.Max(top, y - (z * halfUp)));
        }
        // The larger distance wins, or the other direction would be cut off. A flat model from −1
        // to 1 with halfRight 0.188 needs 2 / 0.376, about 5.3.
        var back = Math.Max((rightmost - left) / (2 * halfRight), (top - low) / (2 * halfUp));
        return (right * ((left + rightmost) / 2)) + (up * ((low + top) / 2)) - (forward * back);
    }

    private static void LightStudio(ref ViewData data, Vector3 right, Vector3 up, Vector3 forward)
    {
        // Built from the axes of the view, this points up, left and towards the viewer, so the
        // light turns along with the eye.
        data.Sun = new(Vector3.Normalize((up * 0.9f) - (right * 0.75f) - (forward * 0.8f)), 0.7f);
        data.SunLight = new(2.1f, 2, 1.85f, 0);
        data.SkyAmbient = new(0.62f, 0.7f, 0.8f, 0.62f);
        data.GroundAmbient = new(0.5f, 0.42f, 0.36f, 0);
        data.Horizon = new(1, 1.05f, 1.1f, 2);
        data.Zenith = new(0.35f, 0.55f, 0.9f, 0);
        data.Glow = new(0, 0, 0, 1);
    }
}
