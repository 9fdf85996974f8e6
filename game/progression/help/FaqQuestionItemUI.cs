namespace Quarnby;

/// <summary>A question of the help that unfolds to its answer.</summary>
public sealed class FaqQuestionItemUI : Widget
{
    public Button headerButton = null!;
    public Label questionText = null!;
    public Rectangle arrowIcon = null!;
    public Node answerRoot = null!;
    public Label answerText = null!;

    private Action<FaqQuestionItemUI>? _onClicked;

    public FaqCatalog.Question? Question { get; private set; }
    public bool IsExpanded => answerRoot.IsActive;

    protected override void Prepare() => Listen(headerButton.Clicked, () => _onClicked?.Invoke(this));

    public void Setup(FaqCatalog.Question question, Action<FaqQuestionItemUI> onClicked)
    {
        (Question, _onClicked) = (question, onClicked);
        SetExpanded(false);
    }

    public void SetExpanded(bool isExpanded)
    {
        (answerRoot.IsActive, arrowIcon.Angle) = (isExpanded, isExpanded ? 0 : 90);
        RefreshTexts();
    }

    public void RefreshTexts()
    {
        if (Question is null)
            return;
        questionText.Text = Loc.Get(Question.QuestionKey);
        if (IsExpanded)
            answerText.Text = Loc.Get(Question.AnswerKey);
    }
}
