namespace Quarnby;

/// <summary>A choice of one of two, offered once <c>threshold</c> points are spent in the profession.</summary>
public sealed record TalentMilestone(string id, ProfessionType profession, int threshold, TalentMilestoneOption a, TalentMilestoneOption b)
{
    public TalentMilestoneOption Option(int choice) => choice == 1 ? b : a;
}
