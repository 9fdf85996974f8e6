namespace Quarnby;

/// <summary>A line about what the vehicle has just done.</summary>
public sealed class Veltra_UI_Informer : Veltra_UIComponent
{
    public Label? informerText;
    public AlphaGroup? cGroup;

    /// <summary>Seconds that a line stays.</summary>
    public float timer = 3;

    private float _time;

    protected override void Activated() => WhileActive.Listen(Veltra_Events.OnVeltraUIInformer, Display);

    protected override void Frame()
    {
        if (_time <= 0)
            return;
        _time -= Time.Delta;
        if (_time <= 0)
            cGroup.Live?.Node.IsActive = false;
    }

    public void Display(string text)
    {
        if (informerText.Live is not { } label || cGroup.Live is not { } group)
            return;
        _time = timer;
        group.Node.IsActive = true;
        label.Text = text;
        label.Rect.ScaleTo(1, 0.2f, from: 0.9f).With(Ease.OutBack);
    }
}
