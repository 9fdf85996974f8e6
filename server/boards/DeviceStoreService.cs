using System.Text;

namespace Quarnby.Server;

/// <summary>One text for each installation, which no other can read.</summary>
internal sealed class DeviceStoreService(Storage storage, Installations installations, Throttle throttle) : IService
{
    public void AddRoutes(Routes routes)
    {
        routes.Do<SetDeviceText>(Set);
        routes.Answer<GetDeviceText, DeviceText>(Get);
    }

    private async Task Set(Connection from, SetDeviceText request)
    {
        await installations.Enrol(from);
        if (!throttle.TryTake(Limits.StoredBytes, SizeOf(request.Text) - SizeOf(await Read(from)), from.Address))
            throw RefusedException.TooFast();
        await storage.Run(sql => sql.Execute($"update installations set device_text = {request.Text} where id = {from.InstallationId}"));
    }

    private async Task<DeviceText> Get(Connection from, GetDeviceText request)
    {
        throttle.Take(Limits.SavesRead, from.Address);
        return new(await Read(from));
    }

    private async Task<string> Read(Connection from) =>
        await storage.Run(sql => sql.Text($"select device_text from installations where id = {from.InstallationId}")) ?? "";

    private static int SizeOf(string text) => Encoding.UTF8.GetByteCount(text);
}
