namespace Quarnby;

/// <summary>How it stands with the save's copy on the server.</summary>
public enum CloudState
{
    Offline,
    Waiting,
    Saved,
    Conflict,
}
