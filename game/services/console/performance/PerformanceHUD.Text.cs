/*
 * Builds the overlay's text, one labelled line after another, with bold tags around the values.
 * BuildTextBlock calls the Append methods in display order on one shared StringBuilder; they read
 * the frame windows and collection figures that Frame keeps up to date, and ask the engine for the
 * rest. Both the periodic refresh and the copy button use the result, the latter through
 * StripRichText. Fmt and FmtBytes shorten large numbers and turn negative ones into "n/a".
 */
using System.Text;

namespace Quarnby;

public sealed partial class PerformanceHUD
{
    private const string Unknown = "n/a";
    private const double Kilo = 1024;

    /// <summary>
    /// Takes the first limit that v is under: 950 stays "950", 1500 becomes 1.5k and 2500000
    /// becomes 2.5M.
    /// </summary>
    public static string Fmt(long v) =>
        v switch
        {
            < 0 => Unknown,
            < 1000 => $"{v}",
            < 1_000_000 => $"{v / 1e3:0.0}k",
            _ => $"{v / 1e6:0.0}M",
        };

    /// <summary>
    /// Steps by 1024, not 1000: 1536 bytes are 1.5 KB. The limits are doubles, hence the cast in
    /// the switch.
    /// </summary>
    public static string FmtBytes(long bytes) =>
        (double)bytes switch
        {
            < 0 => Unknown,
            < Kilo => $"{bytes:0} B",
            < Kilo * Kilo => $"{bytes / Kilo:0.0} KB",
            < Kilo * Kilo * Kilo => $"{bytes / Kilo / Kilo:0.0} MB",
            _ => $"{bytes / Kilo / Kilo / Kilo:0.0} GB",
        };

    /// <summary>
    /// Knows only the bold tags, so any other tag added to the block would end up in the copied
    /// text.
    /// </summary>
    public static string StripRichText(string s) => s.Replace("<b>", "").Replace("</b>", "");

    /// <summary>
    /// Each line ends with a line break, the last one included; Frame trims that one before showing
    /// the text, while the copy keeps it.
    /// </summary>
    private string BuildTextBlock()
    {
        var block = new StringBuilder();
        AppendTimes(block);
        AppendMemory(block);
        AppendDrawing(block);
        AppendDevice(block);
        return block
            .Append($"<b>Toggle</b>  {toggleKey} / triple tap corner   <b>Time</b> {Time.UtcNow.ToLocalTime():HH:mm:ss}\n")
            .ToString();
    }

    private void AppendTimes(StringBuilder block)
    {
        // Sorts the whole window, which is why it belongs here, at the text's pace, and not in the
        // sampling of each frame.
        var (msAvg, msWorst, fps1Low, hitchCount) = _window.ComputeFpsStats(hitchThresholdMs);
        block.Append(
            $"<b>FPS</b>  now: <b>{_now.Fps:0}</b>   avg{statsWindowSeconds:0}s: <b>{_window.Fps:0}</b>   1% low: <b>{fps1Low:0}</b>\n"
        );
        block.Append(
            $"<b>Frametime</b>  avg: <b>{msAvg:0.0}ms</b>  worst: <b>{msWorst:0}ms</b>  hitches >{hitchThresholdMs:0}ms: <b>{hitchCount}</b>\n"
        );
    }

    private void AppendMemory(StringBuilder block)
    {
        // Three different measures: the memory of the whole process, what the collector has
        // committed, and what is allocated on the managed heap. The last is read without forcing a
        // collection, which would stall the frame and distort the GC line below.
        var (all, reserved, heap) = (
            Environment.WorkingSet,
            GC.GetGCMemoryInfo().TotalCommittedBytes,
            GC.GetTotalMemory(forceFullCollection: false)
        );
        block.Append(
            $"<b>Memory</b>  Alloc: <b>{FmtBytes(all)}</b>  Reserved: <b>{FmtBytes(reserved)}</b>  Heap: <b>{FmtBytes(heap)}</b>\n"
        );
        // SampleCollections renews the rate and the delta about once a second, so they can stay
        // the same over several refreshes.
        block.Append(
            $"<b>GC</b>      /sec: <b>{_gcPerSec:0.00}</b>  last age: <b>{_lastGcAge:0.0}s</b>  last Δ: <b>{_lastGcCountDelta}</b>\n"
        );
    }

    /// <summary>Of the camera's view, without shadows and interface. Counting its triangles waits for the graphics device.</summary>
    private static void AppendDrawing(StringBuilder block)
    {
        if (!GraphicsSettings.CanDraw)
        {
            block.Append("<b>Render</b>  DrawCalls/Batches: <b>n/a</b> (nothing is drawn)\n");
            return;
        }
        var (triangles, vertices) = (0L, 0L);
        foreach (var (mesh, _, copies) in Renderer.DrawnMeshes)
        {
            // The cast comes before the multiplication, so the product is a long: 3000 triangles
            // in a million copies make 3 billion, more than an int holds.
            triangles += (long)mesh.TriangleCount * copies;
            vertices += (long)mesh.Vertices.Length * copies;
        }
        // Either time can be null, and then shows as "n/a".
        var cpu = GameWindow.BusyTime?.TotalMilliseconds.ToString("0.0") ?? Unknown;
        var gpu = GpuClock.Last?.TotalMilliseconds.ToString("0.0") ?? Unknown;
        block.Append($"<b>Frame</b>  CPU: <b>{cpu} ms</b>   GPU: <b>{gpu} ms</b>\n");
        block.Append(
            $"<b>Render</b>  DrawCalls: <b>{Fmt(Renderer.DrawnCommands)}</b>  Batches: <b>{Fmt(Renderer.DrawnBatches)}</b>  SetPass: <b>{Fmt(Renderer.ProgramChanges)}</b>\n"
        );
        block.Append($"<b>Geo</b>     Tris: <b>{Fmt(triangles)}</b>  Verts: <b>{Fmt(vertices)}</b>\n");
    }

    private static void AppendDevice(StringBuilder block)
    {
        block.Append($"<b>Screen</b>  {Screen.Width}x{Screen.Height}  dpi:{Screen.Dpi:0}\n");
        block.Append(
            $"<b>Quality</b> {GameSettings.Quality}  vSync:{(GraphicsSettings.VerticalSync ? 1 : 0)}  targetFPS:{GraphicsSettings.TargetRate}\n"
        );
        block.Append($"<b>Device</b>  {DeviceFacts.Model}  {GraphicsSettings.DeviceName}\n");
        // This line is put together by four appends, and only the last one ends it.
        block.Append(
            $"<b>Tier</b>    RAM: <b>{DeviceFacts.MemoryMb} MB</b>  lowMem: <b>{YesOrNo(LowMemoryDeviceProfile.IsLowMemoryDevice)}</b>"
        );
        block.Append(
            $"  weakGpu: <b>{YesOrNo(LowMemoryDeviceProfile.IsWeakGpu)}</b>  mipLimit: <b>{LowMemoryDeviceProfile.MipmapLimit}</b>"
        );
        block.Append($"  streamBudget: {LowMemoryDeviceProfile.StreamingBudgetMb:0}MB");
        block.Append($"  memUsage: {LowMemoryDeviceProfile.LastMemoryUsage}  unloads: {LowMemoryDeviceProfile.UnloadCount}\n");
        // Without a battery the charge shows as "n/a" and charging as "no", since null doesn't
        // match the pattern.
        var battery = DeviceFacts.Battery;
        block.Append(
            $"<b>Thermal</b>  Battery: <b>{(battery is null ? Unknown : $"{battery?.Percent}%")}</b>  Temp: <b>{Unknown}</b>  Charging: <b>{YesOrNo(battery is { IsCharging: true })}</b>\n"
        );
        block.Append($"<b>World</b>   RenderScale: <b>{GraphicsSettings.RenderScale:0.00}</b>\n");
    }

    private static string YesOrNo(bool value) => value ? "yes" : "no";
}
