namespace Quarnby.Server;

/// <summary>A guest has neither a name nor a password.</summary>
internal sealed class User(string id, string? name, string? passwordHash)
{
    public string Id => id;
    public string? Name => name;
    public string? PasswordHash => passwordHash;
}
