namespace Quarnby.Wire;

public static partial class Limits
{
    /// <summary>Counted before the password is looked at: many links at once get no more guesses.</summary>
    public static readonly Rate PasswordAttempts = new(5, TimeSpan.FromMinutes(1));

    /// <summary>Behind which may be a class that signs up together.</summary>
    public static readonly Rate PasswordAttemptsOfOneAddress = new(30, TimeSpan.FromMinutes(1));

    /// <summary>Counted for the address, behind which may be a whole school on its first evening.</summary>
    public static readonly Rate NewInstallations = new(30, TimeSpan.FromHours(1), burst: 100);
}
