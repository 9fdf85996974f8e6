/*
 * Shows one milestone and passes on the player's choice between its two options. Bind has to come
 * before Set, which needs the threshold; clicks go out through OnChoose with 0 for the first
 * option and 1 for the second, and the owner decides what happens.
 */
namespace Quarnby;

/// <summary>A milestone in the list, with its options side by side.</summary>
public sealed partial class TalentMilestoneUI : Widget
{
    public Label titleText = null!;
    public Label stateText = null!;
    public TalentOptionUI optionA = null!;
    public TalentOptionUI optionB = null!;
    public AlphaGroup group = null!;
    public float chosenAlpha = 0.35f;

    public TalentMilestone? Milestone { get; private set; }
    public Action<TalentMilestoneUI, int>? OnChoose { get; set; }

    protected override void Prepare()
    {
        Listen(optionA.button.Clicked, () => OnChoose?.Invoke(this, 0));
        Listen(optionB.button.Clicked, () => OnChoose?.Invoke(this, 1));
    }

    public void Bind(TalentMilestone milestone)
    {
        Milestone = milestone;
        titleText.Text = Loc.GetOr("talent_milestone_title", "Веха {0}", milestone.threshold);
        optionA.Bind(milestone.a);
        optionB.Bind(milestone.b);
    }

    public void Set(bool reached, int spent, int choice, Color accent)
    {
        if (Milestone is null)
            return;
        // A negative choice means none has been made yet.
        stateText.Text =
            !reached ? Loc.GetOr("talent_milestone_locked", "Откроется на {0} очках, сейчас {1}", Milestone.threshold, spent)
            : choice < 0 ? Loc.GetOr("talent_milestone_choose", "Выбери одно — до переобучения")
            : Loc.GetOr("talent_milestone_chosen", "Выбрано");
        group.Alpha = reached ? 1 : 0.6f;
        // Both options can be pressed only while the milestone is reached and still open. With
        // choice 1, both buttons lock, the first tint gets alpha 0 and the second gets
        // chosenAlpha.
        optionA.Set(reached && choice < 0, accent.WithAlpha(choice == 0 ? chosenAlpha : 0));
        optionB.Set(reached && choice < 0, accent.WithAlpha(choice == 1 ? chosenAlpha : 0));
    }
}
