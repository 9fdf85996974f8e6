namespace Quarnby;

[Pending]
public sealed class CompetitorRegistry : Manager<CompetitorRegistry>
{
    public CompetitorProfile? GetById(string id) => null;

    public CompetitorProfile? GetByCompanyName(string name) => null;
}
