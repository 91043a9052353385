/*
 * Plays one survey through a real TestBackend, once with a page configured and once without. The
 * first client presents and opens it and looks for the gift; a second client with the same device
 * name then has to find no survey.
 */
using Quarrymoor.Model.Surveys;
using Xunit;

namespace Quarrymoor.Rules.Backend;

public sealed class SurveyTests
{
    private const string Row = """
        INSERT INTO survey (id, title_loca_key, auto_present_limit, rewards)
        VALUES (4, 'POPUP_SURVEY', 2, '{"Items":[{"Id":1,"Value":3,"Amount":7}]}');
        """;

    /// <summary>Only somebody who runs the game and has a page asks anything, and asks each player once.</summary>
    [Theory, InlineData("", false), InlineData("https://example.org/ask", true)]
    public async Task APlayerIsAskedOnceIfThereIsAPage(string page, bool isAsked)
    {
        await using var backend = new TestBackend();
        // The content has to be changed before Start, so that the backend begins with the survey
        // and its page.
        backend.ChangeContent(Row + $"UPDATE game_settings SET value = '{page}' WHERE name = 'survey_url'");
        await backend.Start();
        using (var client = new TestClient(backend.Server.ApiUrl, "device").Play())
        {
            var survey = client.Model.SurveyModelReadOnly.GetSurvey(new(4));
            Assert.Equal(isAsked ? page : null, survey?.Link);
            // Without a page both inputs must be refused, not merely have no effect.
            Assert.Equal(isAsked, client.Run(new SurveyPresentInput(new(4))));
            Assert.Equal(isAsked, client.Run(new SurveyOpenInput(new(4))));
            client.Settle();
            // Single also demands that the gift holds one reward and no more, the 7 from Row.
            var gifts = client.Model.GiftModelReadOnly.GetGifts().Select(static g => g.Rewards.All.Single().Amount);
            Assert.Equal(isAsked ? [7] : [], gifts); // what the survey has promised
        }
        using var again = new TestClient(backend.Server.ApiUrl, "device").Play();
        Assert.Null(again.Model.SurveyModelReadOnly.GetSurvey(new(4)));
    }
}
