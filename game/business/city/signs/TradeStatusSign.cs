namespace Quarnby;

/// <summary>A sign of the city hall or of a pier: a title, how things stand, some numbers and a bar.</summary>
public abstract class TradeStatusSign() : StatusSign(visibleFrom: 45)
{
    public Label? titleText,
        statusText,
        countersText;
    public Node? progressRoot;
    public Image? progressFill;

    protected static CityDevelopmentManager? City => CityDevelopmentManager.Instance;
    protected static PortTradeManager? Port => PortTradeManager.Instance;

    protected static string Loading(string name, int units, int total) =>
        Loc.GetOr("port_sign_loading", "{0}: {1} / {2}", name, units, total);

    /// <param name="progress">None: no bar.</param>
    protected void Write(string status, Color color, string counters, float? progress = null)
    {
        statusText.Show(status, color);
        countersText.Live?.ShowOrHide(counters);
        progressRoot.Live?.IsActive = progress is not null;
        progressFill.Live?.FillAmount = MathF.Round((progress ?? 0) * 100) / 100;
    }
}
