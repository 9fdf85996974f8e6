using Microsoft.Extensions.DependencyInjection;
using Quarnby.Server;
using Quarnby.Staging;

namespace Quarnby.Tests;

internal static class RecordsPlay
{
    extension(StageServer server)
    {
        public Resident AddResident(byte[]? secret = null) => new(server.Link(secret));

        /// <summary>As the operator.</summary>
        public StoredValue Get(string path) => new("", server.Services.GetRequiredService<Operator>().Get(path).Result);

        /// <summary>As the operator, with single quotes. Listeners hear of it at once, not within five seconds.</summary>
        public void Set(string path, string json)
        {
            server.Services.GetRequiredService<Operator>().Set(path, json.Replace('\'', '"')).Wait();
            server.Services.GetRequiredService<Watches>().RenewAll().Wait();
        }
    }
}
