/*
 * Compares the cost of drawing many copies of one mesh through the chunked renderer with one plain
 * draw of the same copies. Run sows two fields of chunks over the same ground, then goes through
 * three cases in each round: the plain draw, the small field and the large one. Chunks are
 * switched on and off between cases, so just one set of copies is drawn at a time. Measure files
 * its figures in the shared Samples under names built from the case name, and the closing table
 * looks them up by those same names.
 */
namespace Quarnby.Bench;

/// <summary>Great numbers of one small model on the instanced renderer, with about 6,000 in view.</summary>
internal static class CopiesBench
{
    private const int Rounds = 30,
        SideOfChunk = 45;
    private const float Spacing = 3,
        Reach = 270;

    public static void Run()
    {
        using var window = GameWindow.OpenOffscreen(320, 180);
        GameLoop.Start("", [typeof(KelvaneRenderer).Assembly, typeof(Content.Balance).Assembly], steppedByHand: true);
        var camera = Scenes.OpenEmpty("Bench").Add("camera").Add<Camera>(static c => c.Far = Reach);
        camera.Node.Position = new(0, 30, -100);
        (GraphicsSettings.ShadowDistance, GraphicsSettings.PostProcessing) = (0, false);
        var renderer = KelvaneRenderer.Instance!;
        var speck = BenchWorld.Speck.Levels[0];
        var prototype = renderer.RegisterRenderSignature(
            new()
            {
                asset = new() { mesh = speck, materials = [Material.Standard] },
            }
        );
        // A field of 7 by 7 chunks with 45 by 45 copies each holds 99,225 copies; 23 by 23 chunks
        // hold 1,071,225.
        var few = Sow(renderer, prototype, chunksAcross: 7);
        var many = Sow(renderer, prototype, chunksAcross: 23);
        var bare = new BareDraw(speck, [.. few.SelectMany(static chunk => chunk.Instances)]);
        (string Name, Chunk[] Chunks)[] cases = [("bare draw", []), ($"{CountOf(few):N0}", few), ($"{CountOf(many):N0}", many)];

        var times = new Samples();
        var inView = new Dictionary<string, int>();
        for (var round = 0; round < Rounds; round++)
        {
            foreach (var (name, chunks) in cases)
            {
                // The bare case has an empty list, so this loop turns off all chunks of both
                // fields.
                foreach (var chunk in few.Concat(many))
                    renderer.SetChunkEnabled(chunk.Id, chunks.Contains(chunk));
                bare.IsOn = chunks.Length == 0;
                Measure(window, name, times);
                inView[name] = Renderer.DrawnInstances;
            }
        }
        Console.WriteLine("{0,-12}{1,9}{2,9}{3,9}{4,18}", "copies", "drawn", "all ms", "wall ms", "without kernels");
        foreach (var (name, _) in cases)
            Console.WriteLine(
                $"{name, -12}{inView[name], 9}{times.Of($"{name} all"), 9:0.0}{times.Of(name), 9:0.0}{times.Of($"{name} own"), 18:0.000}"
            );
        GameLoop.End();
    }

    /// <summary>
    /// Draws three frames: one unmeasured, one for wall and processor time, and one for the passes.
    /// </summary>
    private static void Measure(GameWindow window, string name, Samples times)
    {
        // The first frame tests against the depth of another case.
        Frame();
        // Processor time is that of the whole process, so with several threads at work it can
        // exceed the wall time of the same frame.
        var before = Environment.CpuUsage.TotalTime;
        times.Measure(name, Frame);
        times.Add($"{name} all", (Environment.CpuUsage.TotalTime - before).TotalMilliseconds);

        // The pass clock gets its meter for the third frame only, which keeps its cost out of the
        // frame timed above.
        PassClock.Meter = static () => PassClock.WallTime;
        PassClock.Begin();
        Frame();
        times.Add($"{name} own", PassClock.Passes["instances"] + PassClock.Passes["chunk culling"] + PassClock.Passes["culling"]);
        PassClock.Meter = null;

        void Frame()
        {
            GameLoop.RunFrame(0.02);
            window.Draw();
        }
    }

    private static int CountOf(Chunk[] chunks) => chunks.Sum(static chunk => chunk.Instances.Length);

    private static Chunk[] Sow(KelvaneRenderer renderer, int prototype, int chunksAcross)
    {
        const float width = SideOfChunk * Spacing;
        var chunks = new Chunk[chunksAcross * chunksAcross];
        for (var c = 0; c < chunks.Length; c++)
        {
            // The whole-number division gives the row. With 7 chunks across, c = 8 is column 1,
            // row 1, so its corner lies at (1 - 3.5) * 135 = -337.5 on both axes, and the field is
            // centred on the origin.
            var corner = new Vector3((c % chunksAcross) - (chunksAcross / 2f), 0, (c / chunksAcross) - (chunksAcross / 2f)) * width;
            var instances = new InstanceData[SideOfChunk * SideOfChunk];
            for (var i = 0; i < instances.Length; i++)
                instances[i] = new(
                    corner + (new Vector3(i % SideOfChunk, 0, i / SideOfChunk) * Spacing),
                    Maths.Yaw(i),
                    Vector3.One,
                    prototype
                );
            chunks[c] = new(renderer.AllocateChunk(), instances);
            // The box is flat until grown by 2, which gives it height and room for copies whose
            // mesh reaches past the chunk's edge.
            renderer.WriteChunk(chunks[c].Id, instances, new Bounds(corner, corner + new Vector3(width, 0, width)).Grown(2), Reach, Reach);
        }
        return chunks;
    }

    private sealed record Chunk(int Id, InstanceData[] Instances);

    /// <summary>All copies in one draw, without any culling.</summary>
    private sealed class BareDraw : IDrawSource
    {
        private readonly Mesh _mesh;
        private readonly Instance[] _instances;

        public bool IsOn { get; set; }

        public BareDraw(Mesh mesh, InstanceData[] instances)
        {
            _mesh = mesh;
            // Only the position is taken over; the yaw that Sow gave each copy is left out here.
            _instances = [.. instances.Select(static one => new Instance(Matrix4x4.CreateTranslation(one.position), null, -1))];
            DrawSources.Add(this);
        }

        public void AddTo(DrawList list, View view)
        {
            if (IsOn)
                list.Add(_mesh, Material.Standard, _instances, 0);
        }
    }
}
