/*
 * Samples every frame's real duration and the garbage collections, and shows them as text and a
 * small graph. Frame first handles the toggle, then samples, and goes on to draw only if the
 * overlay is active; the graph is drawn each frame, the text at refreshHz. Two FrameStats share
 * the same samples over a long and a short window, and _msGraph keeps the last frames for the
 * graph. Prepare must have run before Frame, as it creates both windows.
 */
namespace Quarnby;

/// <summary>The developer's overlay: frame times, memory, what is drawn and on what. It also measures while it is hidden.</summary>
public sealed partial class PerformanceHUD : Widget
{
    private const float UsualRefreshSeconds = 0.2f;
    private const float GraphRangeMs = 40;

    public Node overlay = null!;
    public Label text = null!;
    public Node graphRoot = null!;
    public Polyline graph = null!;
    public Button resetButton = null!;
    public Button copyButton = null!;

    public Key toggleKey = Key.F3;
    public bool showOnStart = true;
    public bool showInReleaseBuild;
    public bool enableTripleTapCorner = true;
    public int tapCornerSizePx = 220;
    public float tripleTapMaxDelay = 0.55f;
    public bool cornerTopRight = true;
    public float refreshHz = 5;
    public float statsWindowSeconds = 10;
    public float nowWindowSeconds = 0.5f;
    public float hitchThresholdMs = 100;
    public bool showMiniGraph = true;

    /// <summary>In frames.</summary>
    public int graphWidth = 240;

    private readonly Queue<float> _msGraph = new();
    private FrameStats _window = null!,
        _now = null!;
    private Vector2[] _graphPoints = [];
    /// <summary>
    /// Minus infinity makes the first tap count as late, so it starts a new series.
    /// </summary>
    private double _nextRefresh,
        _lastTapTime = double.NegativeInfinity;
    private int _tapCount;
    private int _gcCollectionsLast,
        _lastGcCountDelta;
    private float _gcPerSec,
        _gcTimer,
        _lastGcAge;

    private static int GcCollections => GC.CollectionCount(0) + GC.CollectionCount(1) + GC.CollectionCount(2);

    /// <summary>Share of the graph's height at which a frame time is drawn: the longer, the lower.</summary>
    public static float GraphLevel(float ms) => 1 - Maths.Clamp01(ms / GraphRangeMs);

    /// <summary>
    /// The window lengths are read here once, so they have to be set before this runs.
    /// </summary>
    protected override void Prepare()
    {
        (_window, _now) = (new(statsWindowSeconds), new(nowWindowSeconds));
        IsEnabled = DeviceFacts.IsDevelopment || showInReleaseBuild;
        overlay.IsActive = IsEnabled && showOnStart;
        graphRoot.IsActive = showMiniGraph;
        _gcCollectionsLast = GcCollections;
        Listen(resetButton.Clicked, ResetStats);
        Listen(copyButton.Clicked, () => Clipboard.Text = StripRichText(BuildTextBlock()));
    }

    protected override void Frame()
    {
        // Unlike ||, ^ evaluates both sides, so a tap is counted even in a frame with a key press;
        // if both ask for a toggle, they cancel out. Setting _nextRefresh to 0 renews the text as
        // soon as the overlay opens.
        if (Input.Take(toggleKey) ^ TakeTripleTap())
            (overlay.IsActive, _nextRefresh) = (!overlay.IsActive, 0);
        SampleFrame(Time.RealDelta);
        SampleCollections(Time.RealDelta);
        if (!overlay.IsActive)
            return;
        if (showMiniGraph)
            DrawGraph();
        if (Time.RealNow < _nextRefresh)
            return;
        // At 5 Hz the next text is due in 0.2 s; a refreshHz of zero or less gives the same
        // interval instead of a division by it.
        _nextRefresh = Time.RealNow + (refreshHz > 0 ? 1 / refreshHz : UsualRefreshSeconds);
        text.Text = BuildTextBlock().TrimEnd();
    }

    private bool TakeTripleTap()
    {
        if (!enableTripleTapCorner || !Input.HasTouchScreen || !Input.Pointers.Any(IsTapInCorner))
            return false;
        // Three quick taps count 1, 2, 0, and the 0 reports the triple tap. A pause longer than
        // tripleTapMaxDelay starts again at 1.
        _tapCount = Time.RealNow - _lastTapTime > tripleTapMaxDelay ? 1 : (_tapCount + 1) % 3;
        _lastTapTime = Time.RealNow;
        return _tapCount == 0;
    }

    /// <summary>
    /// The tap counts on release, inside a square of tapCornerSizePx at the edge where Y reaches
    /// Screen.Height, right or left by cornerTopRight.
    /// </summary>
    private bool IsTapInCorner(Pointer finger) =>
        finger is { WasReleased: true, Id: not Pointer.Mouse }
        && Screen.Height - finger.Position.Y <= tapCornerSizePx
        && (cornerTopRight ? Screen.Width - finger.Position.X : finger.Position.X) <= tapCornerSizePx;

    private void SampleFrame(float seconds)
    {
        _window.Add(seconds);
        _now.Add(seconds);
        _msGraph.Enqueue(seconds * 1000);
        // DrawGraph relies on this limit: its array has just graphWidth places.
        while (_msGraph.Count > graphWidth)
            _msGraph.Dequeue();
    }

    private void SampleCollections(float seconds)
    {
        _gcTimer += seconds;
        _lastGcAge += seconds;
        if (_gcTimer < 1)
            return;
        // Divides by the time that really passed: 3 collections in 1.2 s are 2.5 a second. The age
        // restarts when the sample notices a collection, so it can be about a second short.
        _lastGcCountDelta = GcCollections - _gcCollectionsLast;
        // Adding the delta instead of reading the counter again keeps a collection that happens
        // between the two reads for the next sample.
        _gcCollectionsLast += _lastGcCountDelta;
        (_gcPerSec, _gcTimer) = (_lastGcCountDelta / _gcTimer, 0);
        if (_lastGcCountDelta > 0)
            _lastGcAge = 0;
    }

    private void DrawGraph()
    {
        Array.Resize(ref _graphPoints, graphWidth);
        var (size, count) = (graph.Rect.Size, 0);
        // The index on the left is evaluated before count++, so place and X use the same number.
        // Of 240 frames, number 120 at 20 ms lies at (0.5, 0.5) before pivot and size are applied.
        foreach (var ms in _msGraph)
            _graphPoints[count] = (new Vector2((float)count++ / graphWidth, GraphLevel(ms)) - graph.Rect.Pivot) * size;
        graph.SetPoints(_graphPoints.AsSpan(0, count));
    }

    /// <summary>
    /// The baseline moves to the present total, so collections from before the reset don't enter
    /// the next sample.
    /// </summary>
    private void ResetStats()
    {
        _window.Clear();
        _now.Clear();
        _msGraph.Clear();
        (_gcPerSec, _lastGcAge, _gcCollectionsLast) = (0, 0, GcCollections);
    }
}
