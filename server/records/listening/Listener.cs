namespace Quarnby.Server;

/// <param name="id">As its game numbers it.</param>
internal sealed class Listener(Connection connection, int id, Watch watch)
{
    public Connection Connection => connection;
    public int Id => id;
    public Watch Watch => watch;

    /// <summary>It has been sent nothing yet.</summary>
    public bool IsNew { get; set; } = true;
}
