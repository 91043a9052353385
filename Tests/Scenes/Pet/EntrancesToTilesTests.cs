using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Pet;
using Xunit;

namespace Quarrymoor.Scenes.Pet;

public sealed class EntrancesToTilesTests
{
    /// <summary>
    /// Each place is a letter with where its ways out lead; a capital has something left, and about "?" nobody can say anything. The delver
    /// stands in a. Its ways are called after where they lead.
    /// </summary>
    [Theory]
    [InlineData("a:b b:", "b", "")] // where else
    [InlineData("a:bC b:a", "C", "bC")]
    [InlineData("a:BC", "BC", "BC")]
    [InlineData("a:b?", "?", "b?")]
    [InlineData("a:bc b:ad c:aE d:b", "c", "bcdE")] // behind c
    [InlineData("a:bc b:aE c:aD", "b", "bcE")] // as near as the other: who is asked first
    [InlineData("a:bc b:ac c:ab", "", "bc")]
    [InlineData("a:bc b:ad c:a d:b", "b", "bcd")] // there is only one way on
    public async Task ItFindsTheWayToTheNearestPlaceWhereSomethingIsLeft(string moor, string ways, string asked)
    {
        var places = moor.Split(' ').ToDictionary(static p => $"{p[0]}", static p => p[2..]);
        string heard = "";
        SearchedLocation Place(string name) =>
            new(
                char.IsUpper(name[0]),
                [
                    .. places
                        .GetValueOrDefault(name, "")
                        .Select(static to => (new TileSessionData { TileDefinitionId = new($"{to}") }, new LocationId($"{to}"))),
                ]
            );
        var search = new EntrancesToTiles(id =>
        {
            heard += id.Id;
            return Task.FromResult(id.Id == "?" ? null : Place(id.Id));
        });
        var found = await search.Find(new("a"), Place("a"));
        Assert.Equal((ways, asked), (string.Concat(found.Select(static t => t.TileDefinitionId.Id)), heard));
    }
}
