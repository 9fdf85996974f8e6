namespace Quarnby;

/// <summary>Fills a dropdown with the languages and their flags, and keeps it at the one that holds.</summary>
public sealed class LanguageDropdownUI : Component
{
    private const string FlagFolder = "Flags/flag_";

    /// <summary>None: the one on the same node.</summary>
    public Dropdown? dropdown;
    public bool showFlags = true;
    public Vector2 flagSize = new(33, 22);
    public float flagPadding = 8;

    private Sprite?[] _flags = [];

    protected override void Created()
    {
        dropdown ??= Get<Dropdown>();
        LoadFlags();
        EnsureFlagImages();
    }

    protected override void Activated()
    {
        BuildOptions();
        WhileActive.Listen(dropdown?.ValueChanged, OnValueChanged);
        WhileActive.Listen(LocalizationManager.OnLanguageChanged, HandleLanguageChanged);
    }

    /// <summary>The first for a language that isn't in the list.</summary>
    public static int CurrentLanguageIndex() =>
        LocalizationManager
            .SupportedLanguages.Index()
            .FirstOrDefault(static l => l.Item.Code == LocalizationManager.Instance?.CurrentLanguage)
            .Index;

    public static string FlagName(string code) => FlagFolder + code;

    public static Sprite? FlagOf(string code)
    {
        if (Resources.Exists(FlagName(code)))
            return Resources.Load<Sprite>(FlagName(code));
        Log.Warning("[LanguageDropdownUI] Flag sprite not found: Resources/Flags/flag_" + code);
        return null;
    }

    private void LoadFlags() => _flags = [.. LocalizationManager.SupportedLanguages.Select(l => showFlags ? FlagOf(l.Code) : null)];

    private void EnsureFlagImages()
    {
        if (!showFlags || dropdown is null)
            return;
        dropdown.RowPicture ??= CreateFlagImage("Item Flag", dropdown.Row?.Node.GetInChildren<Label>(evenInactive: true));
        dropdown.CaptionPicture ??= CreateFlagImage("Caption Flag", dropdown.Caption);
    }

    /// <summary>Before the label, in the row that holds it.</summary>
    private Image? CreateFlagImage(string goName, Label? label)
    {
        if (label?.Node.Parent?.Get<Row>() is not { } row)
            return null;
        var flag = new Node(goName, row.Node) { SiblingIndex = 0 }.Rect.Size(flagSize.X, flagSize.Y);
        row.Spacing = Math.Max(row.Spacing, flagPadding);
        return flag.Add<Image>(static image => (image.CatchesTaps, image.KeepsAspect) = (false, true));
    }

    private void BuildOptions()
    {
        dropdown?.SetOptions(
            LocalizationManager.SupportedLanguages.Select((l, i) => new DropdownOption(ArabicTextShaper.Shape(l.NativeName), _flags[i]))
        );
        HandleLanguageChanged();
    }

    private static void OnValueChanged(int index)
    {
        if (LocalizationManager.Instance is not { } manager)
            Log.Warning("[LanguageDropdownUI] LocalizationManager.Instance == null");
        else if (LocalizationManager.SupportedLanguages.ElementAtOrDefault(index).Code is { } code)
            manager.SetLanguage(code);
    }

    private void HandleLanguageChanged() => dropdown?.SetSilently(CurrentLanguageIndex());
}
