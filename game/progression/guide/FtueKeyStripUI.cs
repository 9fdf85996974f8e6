namespace Quarnby;

/// <summary>The keys that the task in hand needs. The mentor names none, for they depend on the device.</summary>
public sealed class FtueKeyStripUI : Widget
{
    private const double RefreshSeconds = 0.2;

    public Node root = null!;
    public RowList<KeyHintUI> rows = null!;

    /// <summary>It stands beside the missions' card, not on that of the core steps.</summary>
    public bool isForDayOne;

    private KeyHint[] _shown = [];
    private double _nextRefresh;

    public IReadOnlyList<KeyHint> Shown => _shown;

    private static FtueManager.Step CoreStep => FtueManager.Instance?.CurrentStep ?? default;

    protected override void Activated()
    {
        _nextRefresh = 0;
        WhileActive.Listen(LocalizationManager.OnLanguageChanged, Redraw);
        Redraw();
    }

    protected override void LateFrame()
    {
        if (Time.RealNow < _nextRefresh)
            return;
        _nextRefresh = Time.RealNow + RefreshSeconds;
        var wanted = (Input.Device == InputDevice.Touch, isForDayOne) switch
        {
            (true, true) => [],
            (true, false) => FtueKeys.ForFingers(CoreStep),
            (false, true) => FtueKeys.For(FtueMissionGuide.Instance?.CurrentStage ?? default),
            _ => FtueKeys.For(CoreStep),
        };
        if (wanted.AsSpan().SequenceEqual(_shown))
            return;
        _shown = wanted;
        Redraw();
    }

    private void Redraw()
    {
        root.IsActive = _shown.Length > 0;
        rows.Show(_shown, static (row, hint) => row.Show(hint));
    }
}
