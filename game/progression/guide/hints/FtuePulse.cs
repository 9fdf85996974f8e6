namespace Quarnby;

/// <summary>Makes the element that it sits on call for a press, on real time and without taking a tap from it.</summary>
public sealed partial class FtuePulse : Component
{
    private const float ShortestSwing = 0.05f;

    private readonly List<Tween> _tweens = [];
    private FtueHighlightStyle? _style;
    private bool _built,
        _isBuildDue;

    public FtueHighlightId Id { get; private set; }
    public bool IsPreview { get; private set; }
    public bool IsShowing => _style is not null && IsEnabled;

    protected override void Activated()
    {
        WhileActive.Listen(FtueHighlightConfig.Changed, OnConfigChanged);
        WhileActive.Listen(FtueHighlightStyle.Changed, OnStyleChanged);
        _isBuildDue = true;
    }

    protected override void LateFrame()
    {
        if (_style is not { } style)
            return;
        if (_isBuildDue)
            Build(style);
        KeepSwelling(style);
        FollowSize(style);
    }

    protected override void Deactivated() => StopEffects();

    public static FtuePulse? Attach(Component? part) => Attach(FtueHighlightId.GenericButton, part);

    public static FtuePulse? Attach(Node? element, bool outlineOnly = false) =>
        Attach(outlineOnly ? FtueHighlightId.GenericFrame : FtueHighlightId.GenericButton, element);

    public static FtuePulse? Attach(FtueHighlightId id, Component? part) => Attach(id, part.Live?.Node);

    /// <summary>None, and the element loses the highlight it had, when that id has no style.</summary>
    public static FtuePulse? Attach(FtueHighlightId id, Node? element)
    {
        if (element.Live is not { } node)
            return null;
        if (node.Get<FtuePulse>() is { IsShowing: true, IsPreview: true } preview)
            return preview;
        if (FtueHighlightConfig.Instance.Resolve(id) is { } style)
            return node.GetOrAdd<FtuePulse>().Show(id, style, isPreview: false);
        Detach(node);
        return null;
    }

    /// <summary>For trying out a style: it stays until it is detached.</summary>
    public static FtuePulse? AttachPreview(Node? element, FtueHighlightStyle? style) =>
        style is null ? null : element.Live?.GetOrAdd<FtuePulse>().Show(FtueHighlightId.GenericButton, style, isPreview: true);

    public static void Detach(Component? part) => Detach(part.Live?.Node);

    public static void Detach(Node? element)
    {
        if (element.Live?.Get<FtuePulse>() is { IsShowing: true } pulse)
            pulse.Remove();
    }

    public void Remove()
    {
        (_style, IsPreview) = (null, false);
        StopEffects();
        DestroyFx();
        IsEnabled = false;
    }

    private FtuePulse Show(FtueHighlightId id, FtueHighlightStyle style, bool isPreview)
    {
        _isBuildDue |= (Id, _style, IsPreview) != (id, style, isPreview);
        (Id, _style, IsPreview) = (id, style, isPreview);
        IsEnabled = true;
        return this;
    }

    private void OnConfigChanged()
    {
        if (IsShowing && !IsPreview)
            Attach(Id, Node);
    }

    private void OnStyleChanged(FtueHighlightStyle style) => _isBuildDue |= style == _style;

    private void Build(FtueHighlightStyle style)
    {
        StopEffects();
        (_built, _isBuildDue) = (true, false);
        if (style is { nudge: true, nudgeAngle: > 0 })
            StartNudge(style);
        if (style.alphaBlink && Get<Graphic>() is { IsEnabled: true } graphic)
            StartAlphaBlink(style, graphic);
        if (style.legacyOutline)
            StartOutline(style);
        BuildFx(style);
    }

    /// <summary>An endless tween that is stopped returns to its start, and so the element to what it was.</summary>
    private void StopEffects()
    {
        if (!_built)
            return;
        _built = false;
        foreach (var tween in _tweens)
            tween.Stop();
        _tweens.Clear();
        StopSwelling();
        _restoreOutline?.Invoke();
        _restoreOutline = null;
    }

    /// <summary>There and back once a period.</summary>
    private void Swing(string kind, float from, float to, float period, Action<float> apply) =>
        _tweens.Add(Tween.Start(this, kind, from, to, Math.Max(period / 2, ShortestSwing), apply).With(Ease.InOutSine).Forever());

    /// <summary>From 0 to 1 and a pause at 1, again and again.</summary>
    private void Repeat(string kind, float seconds, float pause, float delay, Action<float> apply) =>
        _tweens.Add(
            Tween
                .Start(this, kind, 0, 1 + (pause / seconds), seconds + pause, progress => apply(Math.Min(progress, 1)))
                .With(Ease.Linear)
                .After(delay)
                .Loop()
        );
}
