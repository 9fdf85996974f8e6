namespace Quarnby;

[Pending]
public static class AdvisorSignals
{
    /// <summary>The player has just lacked this.</summary>
    public static void NoteResourceShortage(ResourceType type) { }
}
