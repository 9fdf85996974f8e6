namespace Quarnby;

/// <summary>Keeps a label in the player's language.</summary>
public sealed class LocalizedText : Component
{
    [Authored]
    private string _key = "";
    private Label? _text;

    public string Key => _key;

    /// <summary>Binds a label to a key; null when either is missing.</summary>
    public static LocalizedText? Attach(Label? text, string? key)
    {
        if (text.Live is not { } label || string.IsNullOrEmpty(key))
            return null;
        var bound = label.Node.GetOrAdd<LocalizedText>();
        bound.SetKey(key);
        return bound;
    }

    protected override void Created() => _text = Get<Label>();

    protected override void Activated()
    {
        WhileActive.Listen(LocalizationManager.OnLanguageChanged, UpdateText);
        Run(UpdateWhenReady());
    }

    public void SetKey(string key)
    {
        _key = key;
        UpdateText();
    }

    public void UpdateText()
    {
        _text ??= Get<Label>();
        if (_text.Live is { } text && _key.Length > 0)
            text.Text = Loc.Get(_key);
    }

    private IEnumerator<Wait> UpdateWhenReady()
    {
        if (LocalizationManager.Instance is null)
            yield return Wait.Frames(1);
        UpdateText();
    }
}
