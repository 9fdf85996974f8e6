namespace Quarnby;

/// <summary>Lets the button of its node open the help: at a question, else at a category, else at its beginning.</summary>
public sealed class FaqOpenButton : Component
{
    public string categoryId = "";
    public string questionId = "";

    protected override void Created() => Listen(Get<Button>()?.Clicked, OpenHelp);

    private void OpenHelp()
    {
        if (FaqPanelUI.Instance is not { } panel)
            Log.Warning("[FaqOpenButton] FaqPanelUI не найден в сцене!", this);
        else if (questionId != "")
            FaqPanelUI.OpenQuestion(questionId);
        else
            panel.OpenCategory(categoryId);
    }
}
