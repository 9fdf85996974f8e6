using System.Net;
using System.Net.Sockets;
using Microsoft.AspNetCore.Connections;

namespace Quarnby.Server;

/// <summary>One connection, whatever it turns out to be.</summary>
internal sealed class Visitor(ConnectionContext connection)
{
    /// <summary>Where it comes from. A household has a whole IPv6 network of 64 bits to choose addresses from.</summary>
    public string Address { get; } =
        (connection.RemoteEndPoint as IPEndPoint)?.Address switch
        {
            { IsIPv4MappedToIPv6: true } mapped => mapped.MapToIPv4().ToString(),
            { AddressFamily: AddressFamily.InterNetworkV6 } own => $"{new IPAddress([.. own.GetAddressBytes()[..8], .. new byte[8]])}/64",
            var other => $"{other}",
        };

    /// <summary>From the greeting on.</summary>
    public Connection? Link { get; set; }

    public bool Plays => Link is { IsClosing: false };

    public void TurnAway() => connection.Abort();
}
