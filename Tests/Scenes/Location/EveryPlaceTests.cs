using System.Globalization;
using Quarrymoor.Scenes.Start;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Location;

/// <summary>
/// In each place of the game ten busy players go on where the one before has left it, the same ones every day; PLAYERS=100 in the
/// environment asks for more. Most of them come straight back, and some after the game has ended or was killed.
/// </summary>
public abstract class EveryPlace : BothSides
{
    private static readonly int Players = int.Parse(Environment.GetEnvironmentVariable("PLAYERS") ?? "10", CultureInfo.InvariantCulture);

    /// <summary>A third of the places at a time, so that they are played side by side.</summary>
    protected static TheoryData<string> Third(int which) => [.. GamePlace.All.Where((_, i) => i % 3 == which)];

    private protected void Play(string place)
    {
        var play = new Playing(content: GamePlace.Folder(place));
        try
        {
            play.Run.RunUntil(play.Has<IntroPopupBehaviour>, 60);
            play.Run.Run(.5);
            play.AgreeAndSkipTheStory();
            play.Enter();
            for (int player = 1; player <= Players; player++)
            {
                var random = new Random(player);
                for (int tasks = 0; tasks < 24; tasks++)
                    Work(play, random);
                if (player % 5 == 0)
                    play = Leave(play, how: 1 + player / 5 % 2);
                else
                    ComeBack(play);
            }
        }
        finally
        {
            play.Dispose();
        }
    }
}

public sealed class EveryFirstPlaceTests : EveryPlace
{
    public static TheoryData<string> Places => Third(0);

    [Theory, MemberData(nameof(Places))]
    public void BothSidesAgree(string place) => Play(place);
}

public sealed class EverySecondPlaceTests : EveryPlace
{
    public static TheoryData<string> Places => Third(1);

    [Theory, MemberData(nameof(Places))]
    public void BothSidesAgree(string place) => Play(place);
}

public sealed class EveryThirdPlaceTests : EveryPlace
{
    public static TheoryData<string> Places => Third(2);

    [Theory, MemberData(nameof(Places))]
    public void BothSidesAgree(string place) => Play(place);
}
