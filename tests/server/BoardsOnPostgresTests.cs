namespace Quarnby.Tests;

public sealed class BoardsOnPostgresTests() : BoardServiceTests(SharedDatabases.OneServer());
