namespace Quarnby;

[Pending]
public static class PlayerAccountMode
{
    /// <summary>Only while a screen asks the player.</summary>
    public static bool IsUndecided => false;
    public static bool IsGuest => true;
}
