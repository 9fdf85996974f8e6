namespace Quarnby.Server;

/// <summary>Who may read a record. The operator reads all.</summary>
internal enum Readers
{
    Operator,

    /// <summary>The user whose id is the second step of the path.</summary>
    Owner,

    /// <summary>Everybody who is signed in.</summary>
    Users,
    AnyConnection,
}
