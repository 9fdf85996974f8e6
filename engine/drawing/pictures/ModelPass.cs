/*
 * Photographs a thing by itself for the interface. Draw turns the camera by the photo's angles,
 * and Fit moves it back until the points above the floor fill the frame. The parts are then drawn
 * under fixed studio lights into a larger temporary target, which Shrink averages down into the
 * caller's. The view data takes the same uniform slot as that of WorldPass, which binds its own
 * again at each draw.
 */
using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>Draws one thing in the light of a studio.</summary>
internal sealed class ModelPass
{
    /// <summary>
    /// Half the height of the view at distance one. 0.2 makes a narrow lens of about 23 degrees,
    /// which keeps perspective weak.
    /// </summary>
    private const float HalfHeight = 0.2f;

    /// <summary>The width from which on a picture would hold up the frame, if it were drawn as finely as the small ones.</summary>
    private const int Large = 400;

    private readonly MaterialProgram _program = new("surface", "STUDIO");
    private readonly MaterialProgram _skinned = new("surface", "STUDIO", "SKIN");
    private readonly GpuProgram _shrink = new("shrink");
    private readonly GpuBuffer _data = new(changesOften: true);
    private readonly DrawList _list = new();

    /// <summary>What lies below the floor need not fit into the picture.</summary>
    public void Draw(List<StudioPart> parts, GpuTarget target, Photo photo, float floor)
    {
        var look = Maths.FromAngles(new(photo.Above, 180 + photo.Turn, 0));
        var right = Vector3.Transform(Vector3.UnitX, look);
        var up = Vector3.Transform(Vector3.UnitY, look);
        var forward = Vector3.Transform(Vector3.UnitZ, look);
        var aspect = (float)target.Width / target.Height;
        // The floor only decides what the camera is fitted to. Parts below it are still drawn, and
        // the frame cuts them off.
        var eye = Fit(parts.SelectMany(static p => p.Points()).Where(p => p.Y >= floor), right, up, forward, aspect);

        // Fields that aren't set stay zero, the shadow matrices among them, so nothing lies in
        // shadow.
        var data = new ViewData { ToScreen = Camera.Project(eye, right, up, forward, HalfHeight, aspect, 0.05f), Eye = new(eye, 0.05f) };
        data.Right = new(right * (HalfHeight * aspect), 0);
        data.Up = new(up * HalfHeight, 0);
        data.Forward = new(forward, 0);
        LightStudio(ref data, right, up, forward);
        _data.Replace<ViewData>(new(ref data));
        Gpu.GL.BindBufferBase(BufferTargetARB.UniformBuffer, 0, _data.Id);

        _list.Clear();
        foreach (var part in parts)
            _list.Add(
                part.Mesh,
                part.Material,
                new Instance(part.Place, part.Paint, 0) { FirstBone = _list.AddBones(part.Bones) },
                0,
                part.Values
            );
        _list.Sort();
        _list.Send();
        // Pixels of the drawn model for each side of a pixel in its picture, for smooth edges.
        var fineness = target.Width < Large ? 3 : 2;
        // A portrait 256 wide is drawn 768 wide; one of 400 is already large and is drawn 800
        // wide.
        var (width, height) = (target.Width * fineness, target.Height * fineness);
        using var fine = new GpuTarget(
            new GpuTexture(TextureKind.Color, width, height),
            new GpuTexture(TextureKind.Depth, width, height, smooth: false)
        );
        fine.Bind();
        Gpu.UseOpaqueState();
        // Alpha zero, so that the ground around the thing stays clear in the picture.
        Gpu.GL.ClearColor(0, 0, 0, 0);
        Gpu.GL.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        _list.Bind();
        foreach (var command in _list.Commands)
        {
            (command.Mesh.Skin is null ? _program : _skinned).Use(command.Material, command.Values);
            MeshStore.Draw(command.Mesh, command.First, command.Count);
        }
        Shrink(fine, target, fineness);
    }

    private void Shrink(GpuTarget fine, GpuTarget target, int fineness)
    {
        target.Bind();
        Gpu.UseFlatState();
        fine.Color!.Bind(0);
        _shrink.Set("fineness", fineness);
        _shrink.Use();
        // No vertex data is bound: the program has to place the three corners by their number
        // alone.
        VertexLayout.Empty.Use();
        Gpu.GL.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    /// <summary>Where the points just fill the picture.</summary>
    private static Vector3 Fit(IEnumerable<Vector3> points, Vector3 right, Vector3 up, Vector3 forward, float aspect)
    {
        const float filled = 0.94f;
        var (halfUp, halfRight) = (HalfHeight * filled, HalfHeight * aspect * filled);
        // The edges of the view are planes; each goes through the corner that lies farthest out.
        float left = float.MaxValue,
            low = float.MaxValue,
            rightmost = float.MinValue,
            top = float.MinValue;
        foreach (var point in points)
        {
            var (x, y, z) = (Vector3.Dot(point, right), Vector3.Dot(point, up), Vector3.Dot(point, forward));
            // Slides the point along the slanted edge of the view to depth zero. With halfRight at
            // 0.188, a point at x 0 and one unit nearer gives -0.188 on the left and 0.188 on the
            // right, so near points need more room.
            left = Math.Min(left, x + (z * halfRight));
            rightmost = Math.Max(rightmost, x - (z * halfRight));
            low = Math.Min(low, y + (z * halfUp));
            top = Math.Max(top, y - (z * halfUp));
        }
        // The distance at which the view is as wide, or as high, as the spread; the larger one
        // wins, and the other direction keeps some slack. Points from -0.5 to 0.5 at depth zero
        // and a half width of 0.188 give 1 / 0.376, about 2.66.
        var back = Math.Max((rightmost - left) / (2 * halfRight), (top - low) / (2 * halfUp));
        return (right * ((left + rightmost) / 2)) + (up * ((low + top) / 2)) - (forward * back);
    }

    private static void LightStudio(ref ViewData data, Vector3 right, Vector3 up, Vector3 forward)
    {
        // Built from the camera's axes, so the light comes from the same side of the picture
        // however the thing is turned.
        data.Sun = new(Vector3.Normalize((up * 0.9f) - (right * 0.75f) - (forward * 0.8f)), 0.7f);
        data.SunLight = new(2.1f, 2, 1.85f, 0);
        data.SkyAmbient = new(0.62f, 0.7f, 0.8f, 0.62f);
        data.GroundAmbient = new(0.5f, 0.42f, 0.36f, 0);
        data.Horizon = new(1, 1.05f, 1.1f, 2);
        data.Zenith = new(0.35f, 0.55f, 0.9f, 0);
        data.Glow = new(0, 0, 0, 1);
    }
}
