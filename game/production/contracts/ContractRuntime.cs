/*
 * Tracks how much of each requirement has been delivered and guards the contract's way out of
 * Active. Deliveries fill the entries in order, and the totals are worked out from them on each
 * read, so there is no second count to keep in step. Claiming needs the goal reached, abandoning
 * does not, and either works only once. The restore methods write state directly and are meant for
 * loading.
 */
namespace Quarnby;

/// <summary>A contract that was accepted, with what has been delivered for it.</summary>
public sealed class ContractRuntime(ContractData data, ContractStatus initialStatus)
{
    /// <summary>
    /// Runs parallel to Data.requirements, index by index, so that array must keep its length and
    /// order while the contract lives.
    /// </summary>
    private readonly int[] _delivered = new int[data.requirements.Length];

    public ContractData Data { get; } = data;
    public ContractStatus Status { get; private set; } = initialStatus;

    /// <summary>With all bonuses; 0 until it is claimed.</summary>
    public int PaidMoney { get; private set; }
    public bool AcceptedRemotely { get; private set; }

    public string ContractId => Data.contractId;
    public string NpcId => Data.npcId;
    public int RequirementCount => _delivered.Length;
    public int DeliveredTotal => _delivered.Sum();
    public int RemainingTotal => RequiredTotal - DeliveredTotal;
    public float Progress01 => RequiredTotal < 1 ? 0 : (float)DeliveredTotal / RequiredTotal;
    /// <summary>
    /// A contract without requirements never reaches its goal, although nothing remains to be
    /// delivered.
    /// </summary>
    public bool IsGoalReached => RequirementCount > 0 && RemainingTotal < 1;

    /// <summary>What is still to be delivered.</summary>
    public List<ContractRequirement> Missing =>
        [.. Data.requirements.Select((good, i) => good with { amount = GetRemaining(i) }).Where(static good => good.amount > 0)];

    public int RequiredTotal
    {
        get
        {
            // Negative amounts count as 0 here, as they do in GetRemaining, so one bad entry can't
            // offset the others.
            var units = 0;
            foreach (var requirement in Data.requirements)
                units += Math.Max(0, requirement.amount);
            return units;
        }
    }

    public ResourceType GetRequirementType(int index) => Data.requirements[index].resourceType;

    public int GetRequiredAmount(int index) => Data.requirements[index].amount;

    public int GetProgress(int index) => Has(index) ? _delivered[index] : 0;

    public int GetRemaining(int index) => Has(index) ? Math.Max(0, GetRequiredAmount(index) - _delivered[index]) : 0;

    public int GetRemaining(ResourceType type)
    {
        var units = 0;
        for (var i = 0; i < RequirementCount; i++)
            units += GetRequirementType(i) == type ? GetRemaining(i) : 0;
        return units;
    }

    /// <summary>Answers the units that it took: no more than are still needed.</summary>
    public int AddDelivered(ResourceType type, int units)
    {
        if (Status != ContractStatus.Active)
            return 0;
        // Entries of the same type fill one after another. If two need 5 and 10, 8 units give 5
        // and 3 and the answer is 8; 20 units give 5 and 10, and the answer 15 leaves 5 with the
        // caller.
        var taken = 0;
        for (var i = 0; i < RequirementCount && taken < units; i++)
        {
            var share = GetRequirementType(i) == type ? Math.Min(units - taken, GetRemaining(i)) : 0;
            _delivered[i] += share;
            taken += share;
        }
        return taken;
    }

    public bool Claim() => IsGoalReached && End(ContractStatus.Claimed);

    public bool Abandon() => End(ContractStatus.Failed);

    public void SetPaidMoney(int money) => PaidMoney = Math.Max(0, money);

    public void MarkAcceptedRemotely() => AcceptedRemotely = true;

    /// <summary>
    /// The cast turns a negative index into a huge number, so one comparison checks both ends.
    /// </summary>
    private bool Has(int index) => (uint)index < _delivered.Length;

    private bool End(ContractStatus status)
    {
        // Only an active contract can end, so a second claim or abandon answers false and changes
        // nothing.
        if (Status != ContractStatus.Active)
            return false;
        Status = status;
        return true;
    }

    /// <summary>
    /// A completed contract comes back as active because End accepts nothing else; it could never
    /// be claimed otherwise.
    /// </summary>
    public void RestoreStatus(ContractStatus status) => Status = status == ContractStatus.Completed ? ContractStatus.Active : status;

    public void RestoreDelivered(List<int>? saved)
    {
        // With a null list the comparison is false and nothing is restored. A shorter list leaves
        // the rest at 0, and saved values are held to the current requirement: 12 saved of 10
        // becomes 10, −3 becomes 0.
        for (var i = 0; i < saved?.Count && i < RequirementCount; i++)
            _delivered[i] = Math.Max(0, Math.Min(saved[i], GetRequiredAmount(i)));
    }

    public List<int> BuildDeliveredSave() => [.. _delivered];
}
