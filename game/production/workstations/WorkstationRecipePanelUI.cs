namespace Quarnby;

/// <summary>Lets the player choose the recipe of a machine that has several.</summary>
public sealed class WorkstationRecipePanelUI : WindowPanel<WorkstationRecipePanelUI>
{
    public RowList<WorkstationRecipeRowUI> rows = null!;
    public Label hintText = null!;

    private WorkstationController? _machine;

    public static void Open(WorkstationController? workstation)
    {
        if (workstation is null)
            return;
        if (Instance is { } panel)
            panel.OpenFor(workstation);
        else
            Log.Warning("[WorkstationRecipePanel] Не нашёл HUD-канвас — панель не открыть.");
    }

    public static void Hide() => Instance?.Close();

    public static Color TierColor(RecipeTier tier) =>
        tier switch
        {
            RecipeTier.Simple => new(0.8f, 0.84f, 0.88f),
            RecipeTier.Craft => new(0.42f, 0.8f, 0.5f),
            RecipeTier.Master => new(0.45f, 0.65f, 0.98f),
            _ => Theme.Gold,
        };

    public override void Close()
    {
        if (_machine is not null)
            GameSfx.Play2D("ui_panel_close");
        _machine = null;
        base.Close();
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(_machine?.OnStateChanged, Refresh);
        events.Listen(RecipeBookManager.Instance?.OnBookChanged, Refresh);
    }

    private void OpenFor(WorkstationController machine)
    {
        if (IsOpen && machine == _machine)
            return;
        _machine = machine;
        ShowWindow();
        Refresh();
        GameSfx.Play2D("ui_panel_open");
    }

    private void Refresh()
    {
        if (_machine.Live is not { } machine)
            return;
        window.title.Text = Loc.GetOr("ws_recipe_panel_title", "Рецепты: {0}", machine.Title);
        rows.Show(machine.Recipes.OfType<WorkstationRecipe>(), (row, recipe) => row.Show(machine, recipe));
        hintText.Text = machine.CanChangeRecipe
            ? Loc.GetOr(
                "ws_recipe_hint",
                "Положите ингредиенты на ленту — станок начнёт, когда наберётся полный набор. Сменить рецепт можно на пустой ленте."
            )
            : WorkstationController.BusyText;
    }
}
