/*
 * Fills the data type of each catalogue entry that has one, writes the results as one response,
 * reads that back and compares the two texts. Fill builds the objects by reflection and calls
 * itself for constructor parameters, properties and list elements. A small handwritten response
 * then goes through Parse into a TestGame, to show what becomes of unusual records.
 */
using System.Collections;
using System.Text.Json.Serialization;
using Quarrymoor.Model;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Xunit;

namespace Quarrymoor.Rules.Player;

/// <summary>Every record of the player survives the way to the backend and back.</summary>
public sealed class InitialDataTests
{
    [Fact]
    public void EveryMemberOfEveryRecordComesBack()
    {
        var envelopes = ModelCatalogue
            .All.Where(m => m.Data != null)
            .Select(m => new InitialDataEnvelope(m.DataName, Fill(m.Data!, 0)))
            .ToArray();
        Assert.Equal(24, envelopes.Length);
        string sent = Json.Write(new InitialDataResponse { Data = envelopes });
        var received = Json.Read<InitialDataResponse>(sent)!;
        Assert.Equal(sent, Json.Write(received));

        string location = Json.Write((LocationSessionData)Fill(typeof(LocationSessionData), 0));
        Assert.Equal(location, Json.Write(Json.Read<LocationSessionData>(location)));
        Assert.Contains("ActionDefinitionId", location);

        // The first record has Data before Type, the second a type that the model does not know,
        // and the third repeats player with an unknown member. The later player record wins, so
        // the level is 4, and nothing is complained about.
        using var game = new TestGame(
            Parse(
                Json.Read<InitialDataResponse>(
                    """
                    { "Data": [ { "Data": { "Level": 3 }, "Type": "player" }, { "Type": "weather", "Data": 5 }, { "Type": "player", "Data": { "Level": 4, "Unheard": [] } } ] }
                    """
                )!
            )
        );
        Assert.Equal(4, game.Model.PlayerModelReadOnly.Level);
        // Only player was sent, yet the model hands out a record for each data type.
        Assert.Equal(24, game.Model.GetPlayerData().Count);
        Assert.Empty(game.Complaints);
    }

    private static InitialData Parse(InitialDataResponse response)
    {
        var data = new InitialData();
        data.ParseData(response);
        return data;
    }

    /// <summary>An object in which nothing has its default value.</summary>
    private static object Fill(Type type, int depth)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string))
            return "text";
        if (type == typeof(bool))
            return true;
        if (type == typeof(DateTime))
            return new DateTime(2030, 1, 2, 3, 4, 5, DateTimeKind.Utc);
        if (type.IsPrimitive)
            return Convert.ChangeType(7, type);
        if (type.IsEnum)
            return Enum.GetValues(type).GetValue(1)!;
        // The depth limit ends the recursion for types whose lists lead back to themselves: from
        // depth 8 on a list stays empty. Nothing else is limited, so a type must not contain
        // itself except through a list.
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
        {
            var list = (IList)Activator.CreateInstance(type)!;
            if (depth < 8)
                list.Add(Fill(type.GetGenericArguments()[0], depth + 1));
            return list;
        }
        // A struct that declares no constructor yields none here and is made by Activator. It
        // stays boxed in made, so SetValue below changes that very object and not a copy.
        var constructors = type.GetConstructors();
        var constructor = constructors.FirstOrDefault(c => c.GetParameters().Length == 0) ?? constructors.FirstOrDefault();
        object made =
            constructor == null
                ? Activator.CreateInstance(type)!
                : constructor.Invoke([.. constructor.GetParameters().Select(p => Fill(p.ParameterType, depth + 1))]);
        foreach (
            var property in type.GetProperties()
                .Where(p => p.SetMethod != null && !p.PropertyType.IsInterface && !p.IsDefined(typeof(JsonIgnoreAttribute), false))
        )
            property.SetValue(made, Fill(property.PropertyType, depth + 1));
        return made;
    }
}
