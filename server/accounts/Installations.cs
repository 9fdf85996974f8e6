namespace Quarnby.Server;

/// <summary>An installation gets its row when it first wants something kept. Anybody can make up new ones, so they are rationed.</summary>
internal sealed class Installations(Storage storage, Throttle throttle)
{
    public async Task Enrol(Connection connection)
    {
        var id = connection.InstallationId;
        if (await storage.Run(sql => sql.Count($"select count(*) from installations where id = {id}")) > 0)
            return;
        throttle.Take(Limits.NewInstallations, connection.Address);
        await storage.Run(sql => sql.Execute($"insert into installations (id) values ({id}) on conflict do nothing"));
    }
}
