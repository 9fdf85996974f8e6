namespace Quarnby;

/// <summary>A tile of the factory's queue.</summary>
public sealed class MiniFactoryJobRowUI : Widget
{
    public Image highlight = null!;
    public Image icon = null!;
    public Label title = null!;
    public Label count = null!;
    public Label state = null!;
    public Node progressRoot = null!;
    public Image fill = null!;
    public Label timer = null!;
    public Button cancel = null!;

    public MiniFactoryController.Job? Job { get; private set; }

    protected override void Prepare() => Listen(cancel.Clicked, () => MiniFactoryPanelUI.Instance?.OnCancel(this));

    public void Set(MiniFactoryController.Job job, bool isHead)
    {
        cancel.Subject = Job = job;
        icon.ShowOrHide(RecipeIcons.For(job.recipe));
        title.Text = MiniFactoryController.RecipeTitle(job.recipe);
        count.Text = MiniFactoryPanelUI.Times(job.cyclesLeft);
        highlight.IsEnabled = isHead;
        progressRoot.IsActive = isHead && job.started;
    }
}
