using Microsoft.Extensions.Hosting;

namespace Quarnby.Server;

internal static class ServiceRegistration
{
    /// <summary>Puts a service behind the gate. One that is an <see cref="IHostedService"/> too starts after the silo, before the gate opens.</summary>
    public static IServiceCollection AddService<T>(this IServiceCollection services)
        where T : class, IService
    {
        services.AddSingleton<T>().AddSingleton<IService>(all => all.GetRequiredService<T>());
        if (typeof(T).IsAssignableTo(typeof(IHostedService)))
            services.AddSingleton(all => (IHostedService)all.GetRequiredService<T>());
        return services;
    }
}
