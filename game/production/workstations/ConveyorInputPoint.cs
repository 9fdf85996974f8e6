/*
 * Lets the player feed a machine's belt from the hands, and otherwise tells in a prompt why that
 * isn't possible. The machine judges the pack through EvaluateInput, and icon, priority and text
 * follow from the resulting InputState. Judge gathers the same values for PromptSignature and
 * BuildPrompt, so the number that stands for the prompt and its text rest on the same facts.
 * Interact opens the recipe panel, puts the pack down, or explains the refusal.
 */
using static Quarnby.WorkstationController;

namespace Quarnby;

/// <summary>Takes the pack from the hands, or says why not. With empty hands it lets the player choose the recipe.</summary>
public sealed class ConveyorInputPoint : ConveyorPoint
{
    public bool showHintWhenHandsEmpty = true;

    public override bool IsAvailable => workstation is { IsConfigured: true } && (showHintWhenHandsEmpty || LocalHandsBusy);
    /// <summary>
    /// A point that can only explain something gets HintPriority, unlike one that can take the
    /// pack.
    /// </summary>
    public override int FocusPriority => State == InputState.Ready ? 0 : HintPriority;

    public override InteractionIcon PromptIcon =>
        State switch
        {
            InputState.EmptyHands when workstation!.HasRecipeChoice => InteractionIcon.OpenWorkstation,
            InputState.Locked => InteractionIcon.Locked,
            InputState.Ready => IconOr(InteractionIcon.PutPack),
            _ => InteractionIcon.Blocked,
        };

    protected override bool IsAtBeltStart => true;
    protected override string MissingMachineWarning => "[ConveyorInputPoint] Не найден WorkstationController — вход ленты не работает.";

    private InputState State => workstation?.EvaluateInput(LocalCarry, out _) ?? InputState.NotConfigured;

    public override void Interact(PlayerInteraction player)
    {
        if (workstation is not { } machine)
            return;
        // A player without a Carry counts as having empty hands. If the machine has no choice of
        // recipes, the attempt goes on to TryPutFromHands, which fails into Explain.
        if (player.Carry is not { HasCargo: true } && machine.HasRecipeChoice)
            WorkstationRecipePanelUI.Open(machine);
        else if (!machine.TryPutFromHands(player.Carry))
            Explain();
    }

    protected override int PromptSignature(WorkstationController machine)
    {
        var (state, recipe, hint, carried) = Judge(machine);
        // The kind of lock is part of the signature because the lock text depends on it.
        var kind = state == InputState.Locked ? GetLockKind(recipe) : LockKind.None;
        // Packs the values side by side: state in bits 0 to 3, hint from 4, carried from 10,
        // recipe from 16, lock from 22 and the blocked output in bit 30. State 2, hint 3, carried
        // 5 and recipe index 0 give 2 + 48 + 5120 + 65536 = 70706. A value that outgrows its bits,
        // such as a resource of 64 or more, would run into its neighbour, and two different
        // prompts could share a number.
        return (int)state
            | ((int)hint << 4)
            | ((int)carried << 10)
            | ((machine.IndexOfRecipe(recipe) + 1) << 16)
            | ((int)kind << 22)
            | (machine.IsOutputBlocked ? 1 << 30 : 0);
    }

    protected override string BuildPrompt(WorkstationController machine)
    {
        var (state, recipe, hint, carried) = Judge(machine);
        var (wanted, held) = (ResourceWarehouse.NameOf(hint), ResourceWarehouse.NameOf(carried));
        // The cases for NotNeeded go from the most telling reason to the vaguest, so their order
        // matters. EmptyHands without a choice of recipes falls through to the last text, which
        // names the wanted resource.
        return state switch
        {
            InputState.EmptyHands when machine.HasRecipeChoice => Loc.GetOr(
                "conveyor_choose_recipe_prompt",
                "Рецепт: {0}",
                GetRecipeTitle(recipe)
            ),
            InputState.Locked => GetLockText(recipe, GetLockKind(recipe)) ?? "",
            InputState.Ready => Loc.GetOr("conveyor_put_prompt", "Положить на ленту: {0}", held),
            // With all that the coming cycle takes, the machine waits for nothing: it is the player who has to.
            InputState.NotNeeded when machine.TryGetFirstMissing(recipe, out _) => Loc.GetOr(
                "conveyor_not_needed_prompt",
                "Не нужно: {0} — станок ждёт: {1}",
                held,
                wanted
            ),
            InputState.NotNeeded when machine.IsOutputBlocked => Loc.GetOr("ws_world_blocked", "Выход забит — забери готовое"),
            InputState.BeltFull or InputState.NotNeeded => Loc.GetOr("conveyor_belt_full_prompt", "Лента занята — подождите"),
            _ => Loc.GetOr("conveyor_need_input_prompt", "Сюда кладут: {0}", wanted),
        };
    }

    private static (InputState State, WorkstationRecipe? Recipe, ResourceType Hint, ResourceType Carried) Judge(
        WorkstationController machine
    )
    {
        var state = machine.EvaluateInput(LocalCarry, out var recipe);
        var hint = machine.HintInputResource;
        // With no recipe from the evaluation, the selected one stands in, and with no pack in the
        // hands, the hinted resource does, so the texts have something to name.
        return (state, recipe ?? machine.SelectedRecipe, hint, LocalCarry?.CarriedPack?.CargoType ?? hint);
    }
}
