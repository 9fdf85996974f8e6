namespace Quarnby;

/// <summary>The advisor's card. It holds nobody back and goes by itself.</summary>
public sealed class AdvisorHintUI : Widget
{
    public Node panelRoot = null!;
    public AlphaGroup canvasGroup = null!;
    public Image portraitImage = null!;
    public Label messageText = null!;
    public Button mapButton = null!;
    public Button faqButton = null!;
    public Button closeButton = null!;
    public CardKeys keys = null!;

    /// <summary>Asked when the card first comes.</summary>
    public Func<Sprite>? portrait;
    public float fadeInDuration = 0.25f;
    public float showSeconds = 14;
    public float fadeOutDuration = 0.35f;

    private MapPOI? _poi;
    private string? _faqQuestionId;
    private double _shownAt;

    public static AdvisorHintUI? Instance => Sole<AdvisorHintUI>.Instance;

    public bool IsShowing => panelRoot.IsActive;

    protected override bool Admit()
    {
        if (Instance is not null)
            Log.Warning("[AdvisorHintUI] Дубликат в сцене — лишний экземпляр уничтожен.", this);
        return Sole<AdvisorHintUI>.Admit(this);
    }

    protected override void Prepare()
    {
        Listen(mapButton.Clicked, OpenMap);
        Listen(faqButton.Clicked, OpenQuestion);
        Listen(closeButton.Clicked, HideImmediate);
        HideImmediate();
    }

    protected override void Frame()
    {
        if (!IsShowing)
            return;
        var age = (float)(Time.RealNow - _shownAt);
        var left = fadeInDuration + showSeconds + fadeOutDuration - age;
        if (left <= 0)
            HideImmediate();
        else
            canvasGroup.Alpha = Maths.Clamp01(Math.Min(age / fadeInDuration, left / fadeOutDuration));
    }

    protected override void Deactivated() => HideImmediate();

    protected override void Dismiss() => Sole<AdvisorHintUI>.Dismiss(this);

    public void Show(string? message, MapPOI? poi, string? faqQuestionId)
    {
        if (string.IsNullOrEmpty(message))
            return;
        (_poi, _faqQuestionId, _shownAt) = (poi, faqQuestionId, Time.RealNow);
        messageText.Text = message;
        portraitImage.Sprite ??= portrait?.Invoke();
        mapButton.Node.IsActive = poi is not null;
        faqButton.Node.IsActive = !string.IsNullOrEmpty(faqQuestionId);
        GiveKeyToMainButton();
        (panelRoot.IsActive, canvasGroup.Alpha) = (true, 0);
        GameSfx.Play2D("ftue_popup");
    }

    public void HideImmediate()
    {
        (_poi, _faqQuestionId) = (null, null);
        (panelRoot.IsActive, canvasGroup.Alpha) = (false, 0);
    }

    private void GiveKeyToMainButton()
    {
        var main = mapButton.Node.IsActive ? mapButton : faqButton;
        keys.yes = main.Node.IsActive ? main : null;
        keys.yesCap?.SetParent(main.Node, keepPlace: false);
    }

    private void OpenMap()
    {
        var place = _poi.Live;
        HideImmediate();
        if (place is not null)
            HelpPlaces.ShowOnMap(place);
    }

    private void OpenQuestion()
    {
        var question = _faqQuestionId;
        HideImmediate();
        FaqPanelUI.OpenQuestion(question);
    }
}
