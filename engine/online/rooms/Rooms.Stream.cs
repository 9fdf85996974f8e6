using Quarnby.Wire;

namespace Quarnby.Engine;

// Each player's proxy, and the samples that move it.
public static partial class Rooms
{
    private const int UsualSamplesPerSecond = 10;
    private const int MostSamplesPerSecond = 50;

    private static readonly SampleWriter Sample = new();

    // The message only points at the writer's bytes, so one for each length serves for ever.
    private static readonly SendSample?[] SampleByLength = new SendSample[Limits.SampleBytes + 1];

    private static double s_sampleAt;

    /// <summary>Without one, no proxies appear.</summary>
    public static IProxyPool? ProxyPool { get; set; }

    public static int SamplesPerSecond
    {
        get;
        set => field = Math.Clamp(value, 1, MostSamplesPerSecond);
    } = UsualSamplesPerSecond;

    /// <summary>Makes the local player's proxy, here and for the others. Null outside a room, and when there is one already.</summary>
    public static Node? Instantiate(string templateId, Vector3 position, Quaternion rotation)
    {
        var announcement = new Announce(templateId, position, Quaternion.Normalize(rotation));
        if (!InRoom || !announcement.IsWellFormed() || MakeProxy(LocalPlayer!, announcement) is not { } node)
            return null;
        ServerLink.Tell(announcement);
        return node;
    }

    private static void ResetStream()
    {
        ProxyPool = null;
        SamplesPerSecond = UsualSamplesPerSecond;
        s_sampleAt = 0;
        ServerLink.On<Announced>(TakeAnnouncement);
        ServerLink.OnUnopened<Sampled>(TakeSample);
    }

    private static Node? MakeProxy(RoomPlayer owner, Announce announcement)
    {
        var (templateId, position, rotation) = announcement;
        if (owner.Proxy.Live is not null || ProxyPool?.Instantiate(templateId, position, rotation) is not { } node)
            return null;
        var proxy = owner.Proxy = node.Get<NetworkObject>() ?? node.Add<NetworkObject>();
        proxy.Owner = owner;
        node.IsActive = true;
        Guard.Call(() => proxy.Observed?.Instantiated(proxy), proxy);
        return node;
    }

    private static void RemoveProxy(RoomPlayer owner)
    {
        if (owner.Proxy.Live is { } proxy)
            Guard.Call(() => ProxyPool?.Destroy(proxy.Node), proxy);
        owner.Proxy = null;
    }

    private static void TakeAnnouncement(Announced announced)
    {
        if (GetPlayer(announced.Actor) is { } owner)
            MakeProxy(owner, announced.Announcement);
    }

    private static void TakeSample(Envelope envelope)
    {
        var sample = new SampleReader(Sampled.Peek(envelope, out var actor));
        GetPlayer(actor)?.Proxy.Live?.Observed?.ReadSample(ref sample);
    }

    private static void SendSampleWhenDue()
    {
        // The small surplus keeps a frame that ends exactly on time from being late by rounding.
        if (!InRoom || Time.RealNow + 1e-6 < s_sampleAt || LocalPlayer!.Proxy.Live is not { Observed: not null } proxy)
            return;
        // On the beat, for the others take speed from the gaps; but after a stall nothing is made up for.
        var gap = 1.0 / SamplesPerSecond;
        s_sampleAt = (Time.RealNow - s_sampleAt < gap ? s_sampleAt : Time.RealNow) + gap;
        Sample.Clear();
        Guard.Call(proxy, static own => ((NetworkObject)own).Observed!.WriteSample(Sample));
        if (Sample.Written is { IsEmpty: false } written)
            ServerLink.Tell(SampleByLength[written.Length] ??= new(written));
    }
}
