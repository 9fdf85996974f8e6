namespace Quarnby;

/// <summary>The help: questions by category, one answer open at a time. An answer about a place offers to show it on the map.</summary>
public sealed class FaqPanelUI : WindowPanel<FaqPanelUI>
{
    private const float AboveOpenRow = 8;

    public Button closeButtonBottom = null!;
    public ScrollView categoriesScroll = null!;
    public RowList<FaqCategoryButtonUI> categories = null!;
    public ScrollView questionsScroll = null!;
    public RowList<FaqQuestionItemUI> questions = null!;
    public Button showOnMapButton = null!;
    public Switch hintsSwitch = null!;

    private FaqCatalog.Category? _currentCategory;
    private FaqCatalog.Question? _mapQuestion;

    public static void OpenPanel() => Instance?.Open();

    public static void OpenQuestion(string? questionId) => Instance?.Open(null, questionId);

    protected override void Prepare()
    {
        Listen(closeButtonBottom.Clicked, Close);
        Listen(showOnMapButton.Clicked, ShowOnMap);
        Listen(hintsSwitch.ValueChanged, static isOn => AdvisorHintManager.HintsEnabled = isOn);
    }

    protected override void ListenWhileOpen(Subscriptions events) => events.Listen(LocalizationManager.OnLanguageChanged, RefreshTexts);

    // Late, for the developer's console has the same key and comes first.
    protected override void LateFrame()
    {
        if (WindowKeys.TakeOpener(Key.F1))
            Open();
    }

    public void Open() => Open(null, null);

    public void OpenCategory(string? categoryId) => Open(categoryId, null);

    private void Open(string? categoryId, string? questionId)
    {
        var question = FaqCatalog.FindQuestion(questionId, out var category);
        category ??= FaqCatalog.FindCategory(categoryId) ?? FaqCatalog.Categories[0];
        ShowWindow();
        hintsSwitch.SetSilently(AdvisorHintManager.HintsEnabled);
        categories.Show(
            FaqCatalog.Categories.Where(one => one.IsInGame || one == category),
            (button, one) => button.Setup(one, OnCategoryClicked)
        );
        Select(category);
        categoriesScroll.Show(categories.First(button => button.Category == category).Node.Rect);
        if (question is not null)
            Expand(questions.First(row => row.Question == question));
        GameSfx.Play2D("ui_panel_open");
    }

    private void OnCategoryClicked(FaqCategoryButtonUI button)
    {
        if (button.Category is { } category && category != _currentCategory)
            Select(category);
    }

    private void OnQuestionClicked(FaqQuestionItemUI row) => Expand(row.IsExpanded ? null : row);

    private void Select(FaqCatalog.Category category)
    {
        _currentCategory = category;
        foreach (var button in categories)
            button.SetSelected(button.Category == category);
        questions.Show(category.Questions, (row, question) => row.Setup(question, OnQuestionClicked));
        Expand(null);
        ScrollTo(0);
    }

    private void Expand(FaqQuestionItemUI? open)
    {
        foreach (var row in questions)
            row.SetExpanded(row == open);
        _mapQuestion = open?.Question;
        showOnMapButton.Node.IsActive = HelpPlaces.Of(_mapQuestion) is not null;
        if (open?.Node.Rect is { } rect && questionsScroll.Content is { } list)
            ScrollTo(list.LocalArea.Max.Y - rect.ToOther(list, rect.LocalArea.Max).Y - AboveOpenRow);
    }

    private void ScrollTo(float fromTop)
    {
        questionsScroll.StopMovement();
        questionsScroll.Offset = new(0, Math.Clamp(fromTop, 0, questionsScroll.Range.Y));
    }

    private void ShowOnMap()
    {
        if (HelpPlaces.Of(_mapQuestion) is not { } place)
            return;
        Close();
        HelpPlaces.ShowOnMap(place);
    }

    private void RefreshTexts()
    {
        foreach (var button in categories)
            button.RefreshLabel();
        foreach (var row in questions)
            row.RefreshTexts();
    }
}
