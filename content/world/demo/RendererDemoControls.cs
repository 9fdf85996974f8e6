/*
 * Takes the demo's keys, moves one node in a circle and writes the line of figures. Frame does the
 * first two each time, but the figures only twice a second. The waits are measured in real time
 * and the circle in the scene's time.
 */
namespace Quarnby.Content;

/// <summary>The keys of the demo, and its line of figures.</summary>
internal sealed class RendererDemoControls : Component
{
    /// <summary>Counting triangles waits for the graphics device.</summary>
    private const double SecondsBetweenCounts = 0.5;

    /// <summary>
    /// Whoever adds the component has to set these six before the first Frame, which uses them
    /// without a test for null.
    /// </summary>
    public SpinCamera Spin = null!;
    public InstanceLinkWaveDemo Wave = null!;
    public ToggleKelvaneRegisterers Toggle = null!;
    public Node Original = null!;
    public Node Circling = null!;
    public Label Status = null!;

    private double _nextCount;
    private int _copies;

    private static KelvaneInstancedRendererConfig Config => KelvaneInstancedRendererConfig.Instance!;

    protected override void Frame()
    {
        TakeKeys();
        var (sin, cos) = MathF.SinCos(2 * (float)Time.Now);
        // Goes around (1.5, 0, 18) at 2 radians a second, a round in about 3.1 seconds. 115
        // degrees is nearly the same speed, so the node keeps its side to the circle's middle as
        // it goes.
        Circling.SetPlace(new(1.5f + (0.5f * cos), 0, 18 + (0.5f * sin)), Maths.Yaw(-115 * (float)Time.Now));
        if (Time.RealNow < _nextCount)
            return;
        _nextCount = Time.RealNow + SecondsBetweenCounts;
        ShowFigures(KelvaneRenderer.Instance!);
    }

    private void TakeKeys()
    {
        if (Input.Take(Key.Space))
            Spin.IsEnabled = !Spin.IsEnabled;
        // After the last mode comes the first again. This needs modes numbered from 0 without
        // gaps.
        if (Input.Take(Key.M))
            Wave.Mode = (InstanceLinkWaveDemo.UpdateMode)(((int)Wave.Mode + 1) % Enum.GetValues<InstanceLinkWaveDemo.UpdateMode>().Length);
        if (Input.Take(Key.Equal) || Input.Take(Key.PadPlus))
            Wave.Amplitude += 0.5f;
        if (Input.Take(Key.Minus) || Input.Take(Key.PadMinus))
            Wave.Amplitude = Math.Max(0, Wave.Amplitude - 0.5f);
        // Rows of six, 1 apart, the first row 2 away from the original. The count rises only after
        // both uses have read it: the seventh copy reads 6 and stands at x 0, z 3.
        if (Input.Take(Key.C))
            Original.Copy(Original.Parent, Original.Position + new Vector3(_copies % 6, 0, 2 + (_copies++ / 6)));
        if (Input.Take(Key.O))
            Config.SetGPUOcclusionCulling(!Config.UseGPUOcclusionCulling);
        if (Input.Take(Key.T))
            Toggle.ToggleKelvaneIRRendering();
    }

    private void ShowFigures(KelvaneRenderer renderer)
    {
        GraphicsBuffer?[] buffers =
        [
            renderer.InstanceBuffer,
            renderer.InstanceRotScaleBuffer,
            renderer.MatrixBuffer,
            renderer.PoolRefBuffer,
            renderer.ChunkBuffer,
        ];
        // Widened to long before the product, which could overflow an int for large buffers. A
        // buffer that is null makes the product null and counts as 0.
        var bytes = KelvaneInstancedRendererConfig.FormatBytes(buffers.Sum(static buffer => (long?)buffer?.Count * buffer?.Stride ?? 0));
        Status.Text =
            $"{1000 * Time.RealDelta:0} ms   {Renderer.DrawnTriangles:N0} triangles   {renderer.AllocatedChunkCount} chunks   "
            + $"{renderer.AllocatedPoolCount} pools   {bytes}   wave {Wave.Mode}   occlusion {(Config.UseGPUOcclusionCulling ? "on" : "off")}";
    }
}
