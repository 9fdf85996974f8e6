namespace Quarnby.Bench;

// Each level is a point. He fills the skills of each profession in the order of the tree, and takes the first of two options.
internal partial class CareerPlayer
{
    private static TalentManager Talents => TalentManager.Instance!;

    private void SpendTalentPoints()
    {
        var spent = 0;
        foreach (var skill in TalentCatalog.Nodes)
            if (Talents.GetRoom(skill) is > 0 and var room && Talents.TryAddPoints(skill.id, room))
                spent += room;
        Must(spent > 0, $"spend {Talents.GetTotalFreePoints()} talent points");
        Talents.Commit(spent);
        foreach (var milestone in TalentCatalog.Milestones)
            if (Talents.IsMilestoneReached(milestone) && Talents.GetMilestoneChoice(milestone.id) < 0)
                Must(Talents.TryChooseMilestone(milestone.id, 0), $"choose an option of {milestone.id}");
        diary.Count("talent points", spent);
        Skip(WindowSeconds);
    }
}
