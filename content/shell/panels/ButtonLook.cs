namespace Quarnby.Content;

/// <summary>Shows a button's state by light, line and size instead of a plain tint.</summary>
public sealed class ButtonLook : Component, IShowsState
{
    private const float PressedSize = 0.98f;

    private ControlState? _shown;
    private Color _shownBase;

    public ButtonStyle Style { get; set; }
    public Image? Ground { get; set; }

    private Color Base =>
        Get<Control>() is { IsReady: false } ? (IsOnPaper ? Theme.Idle : Theme.Neutral) : Get<Control>()?.BaseColor ?? ColorOfStyle;

    private Color ColorOfStyle =>
        Style switch
        {
            ButtonStyle.Accent => Theme.Accent,
            ButtonStyle.Danger => Theme.Danger,
            ButtonStyle.Go => Theme.Go,
            ButtonStyle.Gold => Theme.GoldButton,
            ButtonStyle.Glass => Theme.HudButton,
            _ => Theme.Neutral,
        };

    private bool IsOnPaper => Style is ButtonStyle.Go or ButtonStyle.Gold;
    private bool IsStrong => Style is not (ButtonStyle.Neutral or ButtonStyle.Glass);

    public void Show(ControlState state)
    {
        // A template counts as unusable, and its copies would keep the faded face.
        if (Node.IsTemplate || (_shown == state && _shownBase == Base) || Ground.Live is not { } ground)
            return;
        var was = _shown;
        (_shown, _shownBase) = (state, Base);
        var color = state switch
        {
            ControlState.Disabled => IsOnPaper ? Theme.Idle : Theme.Card,
            ControlState.Hovered => Lighter(Base, 0.1f),
            ControlState.Pressed => IsStrong ? Base * 0.85f : Lighter(Base, -0.05f),
            _ => Base,
        };
        var isRaised = IsStrong && state is ControlState.Normal or ControlState.Hovered;
        ground.LowerColor = color;
        ground.Color = isRaised ? Color.Lerp(color, Color.White.WithAlpha(color.A), IsOnPaper ? 0.28f : 0.13f) : color;
        ground.Shadow = isRaised ? Theme.ButtonShadow : default;
        ground.BorderWidth = 1;
        ground.BorderColor =
            state == ControlState.Hovered ? Theme.Line
            : IsOnPaper ? Color.Clear
            : Theme.FineLine;
        if (state == ControlState.Disabled || was == ControlState.Disabled)
            FadeFace(state == ControlState.Disabled ? (IsOnPaper ? 0.6f : 0.38f) : 1);
        if (state == ControlState.Pressed)
            Node.Rect.ScaleTo(PressedSize, 0.06f);
        else if (was == ControlState.Pressed)
            Node.Rect.ScaleTo(1, 0.12f);
    }

    private void FadeFace(float alpha)
    {
        foreach (var part in Node.Children)
            part.GetOrAdd<AlphaGroup>().Alpha = alpha;
    }

    /// <summary>Glassy colours get lighter by covering more.</summary>
    private static Color Lighter(Color color, float by) =>
        color.A < 0.5f
            ? color.WithAlpha(Math.Clamp(color.A + by, 0, 1))
            : Color.Lerp(color, Color.White.WithAlpha(color.A), Math.Max(0, by));
}
