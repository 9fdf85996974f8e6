/*
 * Counts, for one contract, the completions that ContractsSaveData no longer lists one by one.
 */
namespace Quarnby;

public sealed class UnlistedCompletionsSaveData
{
    public string contractId = "";
    public int count;
}
