using System.Net;
using System.Net.Sockets;
using Microsoft.Extensions.Hosting;
using Orleans.Configuration;
using StackExchange.Redis;

namespace Quarnby.Server;

/// <summary>Sets up the Orleans silo inside a server: alone, or with all others that name the same Redis.</summary>
internal static class Cluster
{
    private const string Name = "quarnby";

    public static void Configure(ISiloBuilder silo, ServerOptions options)
    {
        var own = options.Silo ?? new(IPAddress.Loopback, FreePort());
        if (options.Redis is null)
            silo.UseLocalhostClustering(own.Port, gatewayPort: 0, serviceId: Name, clusterId: Name);
        else
            JoinOthers(silo, own, options.Redis);
    }

    private static void JoinOthers(ISiloBuilder silo, IPEndPoint own, string redis)
    {
        silo.Configure<ClusterOptions>(cluster => (cluster.ServiceId, cluster.ClusterId) = (Name, Name));
        silo.ConfigureEndpoints(own.Address, own.Port, gatewayPort: 0);
        silo.UseRedisClustering(membership => membership.ConfigurationOptions = ConfigurationOptions.Parse(redis));
        // The built-in directory is spread over the silos: one that dies would take rooms of the survivors with it.
        silo.UseRedisGrainDirectoryAsDefault(directory => directory.ConfigurationOptions = ConfigurationOptions.Parse(redis));

        // With the defaults, the players of a dead silo wait 11 s, and over 25 s when it froze.
        silo.Configure<SiloMessagingOptions>(messaging => messaging.ResponseTimeout = TimeSpan.FromSeconds(5));
        silo.Configure<ClusterMembershipOptions>(membership =>
        {
            membership.ProbeTimeout = TimeSpan.FromSeconds(2);
            membership.NumMissedProbesLimit = 2;
        });
    }

    private static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }
}
