/*
 * Stores ranks and milestone choices by id, with a running sum of points per profession. SetRank
 * and Clear keep ranks and sums in step, and Read rebuilds everything through them.
 */
namespace Quarnby;

/// <summary>One way of spending the points: ranks and milestone choices.</summary>
internal sealed class TalentSet
{
    public readonly Dictionary<string, int> ranks = [];
    public readonly Dictionary<string, int> milestoneChoices = [];
    /// <summary>
    /// Must always equal the ranks summed by profession, so don't write to ranks directly.
    /// </summary>
    public readonly int[] spentByProfession = new int[TalentManager.ProfessionCount];

    public int Rank(string? id) => ranks.GetValueOrDefault(id ?? "");

    public void SetRank(TalentNode node, int rank)
    {
        // The old rank is read before it is overwritten: from 2 to 5 adds 3.
        spentByProfession[(int)node.profession] += rank - Rank(node.id);
        ranks[node.id] = rank;
    }

    public void Clear()
    {
        ranks.Clear();
        milestoneChoices.Clear();
        Array.Clear(spentByProfession);
    }

    /// <summary>Takes what the catalog knows. More points than the player has are not cut: the effects are scaled instead.</summary>
    public void Read(TalentSetSaveData? record)
    {
        Clear();
        // Pairs go by position and end with the shorter list. For a repeated id the last rank
        // wins, and the sum stays right.
        foreach (var (id, rank) in (record?.nodeIds ?? []).Zip(record?.ranks ?? []))
            if (TalentCatalog.GetNode(id) is { } node && rank > 0)
                SetRank(node, Math.Min(rank, node.cap));
        foreach (var (id, choice) in (record?.milestoneIds ?? []).Zip(record?.milestoneChoices ?? []))
            if (TalentCatalog.GetMilestone(id) is not null && choice is 0 or 1)
                milestoneChoices[id] = choice;
    }

    public TalentSetSaveData Write() =>
        new()
        {
            nodeIds = [.. ranks.Keys],
            ranks = [.. ranks.Values],
            milestoneIds = [.. milestoneChoices.Keys],
            milestoneChoices = [.. milestoneChoices.Values],
        };
}
