namespace Quarnby.Wire;

/// <summary>Signs in as the user whom this installation was last, or as a new guest.</summary>
[Message(400), MessagePackObject]
public sealed record SignIn : IRequest<SignedIn>;

/// <param name="Name">Null for a guest.</param>
[Message(401), MessagePackObject]
public sealed record SignedIn([property: Key(0)] string UserId, [property: Key(1)] string? Name) : IMessage;

/// <summary>
/// A guest shows a name and a password. If the name is free, it becomes his. If they are those of another user, the answer names that
/// one, and <see cref="SwitchUser"/> may follow.
/// </summary>
/// <param name="MayCreate">False for who means to sign in: a slip in the name then makes no new account.</param>
[Message(402), MessagePackObject]
public sealed record LinkAccount([property: Key(0)] string Name, [property: Key(1)] string Password, [property: Key(2)] bool MayCreate)
    : IRequest<AccountFound>
{
    /// <summary>The code of the refusal for a name that is another's, or nobody's when none may be created.</summary>
    public const int WrongPassword = 400;

    public bool IsWellFormed() => Credentials.IsName(Name) && Credentials.IsPassword(Password);

    public override string ToString() => $"{nameof(LinkAccount)} {Name}";
}

[Message(403), MessagePackObject]
public sealed record AccountFound([property: Key(0)] string UserId, [property: Key(1)] string Name) : IMessage;

/// <summary>Leaves the guest behind for good, for the account whose password was just shown. Ends all listeners.</summary>
[Message(404), MessagePackObject]
public sealed record SwitchUser : IRequest<SignedIn>;
