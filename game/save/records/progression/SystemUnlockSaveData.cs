/*
 * Lists the unlocked systems by id; an id that is absent counts as locked.
 */
namespace Quarnby;

public sealed class SystemUnlockSaveData
{
    public List<string> unlockedIds = [];
}
