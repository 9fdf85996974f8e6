using static Quarnby.BilliardShapes;

namespace Quarnby;

/// <summary>A cue above a ball, which is pulled up and let go to shoot. Keys and gamepad pull it too.</summary>
public sealed class BilliardPowerSlider : OneFingerControl
{
    public Rectangle handle = null!;
    public Rectangle? ball;
    public Image? fill;
    public Label? label;

    /// <summary>Let go below this power, it doesn't shoot.</summary>
    public float cancelThreshold = 0.03f;
    public float tipGap = 3;
    public float topPadding = 6;
    public float strikeSeconds = 0.07f;
    public float returnSeconds = 0.15f;

    private float _startY;

    public Signal<float> OnPowerChanged { get; } = new();
    public Signal<float> OnReleased { get; } = new();
    public Signal OnCancelled { get; } = new();

    public float Power { get; private set; }

    /// <summary>By a pointer, or by <see cref="Pull"/>.</summary>
    public bool IsDragging { get; private set; }

    private Rectangle Track => Node.Rect;
    private float Base => ball is null ? 0 : ball.Position.Y + ball.Height + tipGap;
    private float Travel => MathF.Max(0, Track.Height - Base - handle.Height - (ball is null ? 0 : topPadding));

    public static BilliardPowerSlider Build(Node parent, Font? font, string label)
    {
        var track = PartyUiBuild.CreateImage("PowerSlider", parent, new(0, 0, 0, 0.4f), raycast: true).Node;
        var bar = Shape("Fill", track, new(0.95f, 0.55f, 0.18f, 0.9f)).Spanning(0.06f, 0, 0.16f, 0);
        var cueBall = Disc("CueBall", track, new(0.97f, 0.96f, 0.92f), 54).Standing(new(0.55f, 0), 8, 54, 54);
        var cue = PartyUiBuild.CreateRect("Cue", track).Spanning(0.55f, 0, 0.55f, 0.55f);
        (cue.Pivot, cue.ExtraSize) = (new(0.5f, 0), new(16, 0));
        CuePart(cue, "Butt", new(0.4f, 0.22f, 0.1f), 16, 0.58f, 1);
        CuePart(cue, "Wrap", new(0.12f, 0.12f, 0.14f), 16, 0.66f, 0.8f);
        CuePart(cue, "Shaft", new(0.93f, 0.82f, 0.62f), 11, 0, 0.58f, bottom: 20);
        CuePart(cue, "Ferrule", new(0.97f, 0.97f, 0.95f), 11, 0, 0, bottom: 9, top: 20);
        CuePart(cue, "Tip", new(0.3f, 0.55f, 0.9f), 10, 0, 0, top: 9);
        return track.Add<BilliardPowerSlider>(slider =>
        {
            (slider.handle, slider.ball, slider.fill) = (cue, cueBall.Rect, bar);
            slider.label = Caption(track, font, label);
        });
    }

    protected override void Activated() => SetVisual(0);

    protected override void Deactivated() => ResetToZero();

    public void SetLabel(string text) => label?.Text = text;

    /// <summary>Without telling anyone.</summary>
    public void ResetToZero()
    {
        EndPull();
        SetVisual(0);
    }

    /// <summary>Takes hold of the cue, if need be, and holds it at this power.</summary>
    public void Pull(float power)
    {
        power = Maths.Clamp01(power);
        if (IsDragging && power == Power)
            return;
        StopAnimations();
        IsDragging = true;
        SetVisual(power);
        OnPowerChanged.Raise(power);
    }

    /// <summary>Shoots, unless it was hardly pulled.</summary>
    public void LetGo()
    {
        if (!IsDragging || Power < cancelThreshold)
        {
            CallOff();
            return;
        }
        EndPull();
        OnReleased.Raise(Power);
        Return(strikeSeconds, Ease.InQuad)?.Then(() => ball?.Punch(0.25f, 0.25f, swings: 6, elasticity: 0.5f));
    }

    public void CallOff()
    {
        if (!IsDragging)
            return;
        EndPull();
        OnCancelled.Raise();
        Return(returnSeconds, Ease.OutQuad);
    }

    protected override void Down(PointerEvent pointer)
    {
        _startY = Track.ToLocal(pointer.Position).Y;
        Pull(0);
    }

    protected override void Moved(PointerEvent pointer) => Pull((Track.ToLocal(pointer.Position).Y - _startY) / MathF.Max(Travel, 1));

    protected override void Up(PointerEvent pointer) => LetGo();

    private static void CuePart(
        Rectangle cue,
        string name,
        Color color,
        float width,
        float yMin,
        float yMax,
        float bottom = 0,
        float top = 0
    ) => Shape(name, cue.Node, color).Spanning(0.5f, yMin, 0.5f, yMax).Rect.SetOffsets(new(-width / 2, bottom), new(width / 2, top));

    private void EndPull()
    {
        DropPointer();
        StopAnimations();
        IsDragging = false;
    }

    /// <summary>None when the shot has hidden the slider already.</summary>
    private Tween? Return(float seconds, Ease ease) =>
        IsActiveAndEnabled ? Tween.Start(this, "return", Power, 0, MathF.Max(seconds, 0.01f), SetVisual).With(ease) : null;

    private void StopAnimations()
    {
        Tween.StopAll(this);
        if (ball is not null)
            Tween.CompleteAll(ball);
    }

    private void SetVisual(float power)
    {
        Power = power;
        handle.Position = handle.Position with { Y = Base + (power * Travel) };
        if (fill is { FillKind: ImageFill.Bar })
            fill.FillAmount = power;
        else
            fill?.Rect.AnchorMax = fill.Rect.AnchorMax with { Y = power };
    }
}
