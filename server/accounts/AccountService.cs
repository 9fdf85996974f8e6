using Microsoft.AspNetCore.Identity;

namespace Quarnby.Server;

/// <summary>
/// Every installation begins as a guest. A name and a password make the guest an account, and let other installations become the same
/// user. The server remembers who an installation is, so no game keeps a password.
/// </summary>
internal sealed class AccountService(
    Storage storage,
    Installations installations,
    Watches watches,
    Throttle throttle,
    ServerClock clock,
    ILogger<AccountService> log
) : IService
{
    private readonly PasswordHasher<User> _hasher = new();

    // Taken for a count and its line together, or those of one moment would stand in the wrong order.
    private readonly Lock _counting = new();
    private int _present;

    public void AddRoutes(Routes routes)
    {
        routes.Answer<SignIn, SignedIn>(SignIn);
        routes.Answer<LinkAccount, AccountFound>(Link);
        routes.Answer<SwitchUser, SignedIn>(Switch);
    }

    public Task Release(Connection connection)
    {
        if (connection.UserId is not null)
            Count(connection, -1);
        return Task.CompletedTask;
    }

    private async Task<SignedIn> SignIn(Connection from, SignIn request)
    {
        // Whoever is known gets in also while the host's disk is full.
        if (await storage.Run(sql => sql.ReadUserOf(from.InstallationId)) is { } known)
            return Become(from, known);
        await installations.Enrol(from);
        return Become(
            from,
            await storage.Transact(async sql =>
                await sql.ReadUserOf(from.InstallationId) ?? await sql.AddGuest(from.InstallationId, clock.UtcNow)
            )
        );
    }

    private async Task<AccountFound> Link(Connection from, LinkAccount request)
    {
        if (from.UserId is not { } id || await storage.Run(sql => sql.ReadUser(id)) is not { Name: null } guest)
            throw RefusedException.Denied("to link anybody but a guest");
        throttle.Take(Limits.PasswordAttempts, from.InstallationId);
        throttle.Take(Limits.PasswordAttemptsOfOneAddress, from.Address);
        if (request.MayCreate && await TryName(guest, request))
            return new(guest.Id, request.Name);
        var account = await storage.Run(sql => sql.ReadUserNamed(request.Name));
        if (account is not { Name: { } name, PasswordHash: { } hash } || !IsPasswordOf(account, hash, request.Password))
            throw new RefusedException(LinkAccount.WrongPassword, "The name and the password don't belong together.");
        from.State<Proven>().Account = account;
        return new(account.Id, name);
    }

    private async Task<SignedIn> Switch(Connection from, SwitchUser request)
    {
        var account = from.State<Proven>().Account ?? throw RefusedException.Denied("to switch without a password");
        await storage.Transact(async sql =>
        {
            if (from.UserId is { } earlier)
                await sql.HandOnNames(earlier, account.Id);
            return await sql.SetUserOf(from.InstallationId, account.Id);
        });
        return Become(from, account);
    }

    private Task<bool> TryName(User guest, LinkAccount request)
    {
        // Slow on purpose, so not inside the transaction.
        var hash = _hasher.HashPassword(guest, request.Password);
        return storage.Transact(sql => sql.TryNameGuest(guest.Id, request.Name, hash));
    }

    private bool IsPasswordOf(User account, string hash, string password) =>
        _hasher.VerifyHashedPassword(account, hash, password) != PasswordVerificationResult.Failed;

    private SignedIn Become(Connection connection, User user)
    {
        // They were allowed to another.
        if (connection.UserId is not null && connection.UserId != user.Id)
            watches.StopAll(connection);
        if (connection.UserId is null)
            Count(connection, 1);
        connection.UserId = user.Id;
        return new(user.Id, user.Name);
    }

    private void Count(Connection player, int change)
    {
        lock (_counting)
        {
            _present += change;
            if (!throttle.TryTake(Limits.LogLines, player.Address))
                return;
            if (change > 0)
                log.LogInformation("A player has come from {Address}. Here now: {Count}", player.Address, _present);
            else
                log.LogInformation("A player from {Address} has left. Here now: {Count}", player.Address, _present);
        }
    }

    /// <summary>The account whose password this connection has shown.</summary>
    private sealed class Proven
    {
        public User? Account { get; set; }
    }
}
