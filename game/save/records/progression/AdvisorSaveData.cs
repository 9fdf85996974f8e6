/*
 * Remembers by id which hints were shown, so a new record counts none as shown.
 */
namespace Quarnby;

public sealed class AdvisorSaveData
{
    public List<string> shownHintIds = [];
}
