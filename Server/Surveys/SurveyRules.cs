using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Surveys;
using Quarrymoor.Server.Commands;
using Quarrymoor.Server.Gifts;

namespace Quarrymoor.Server.Surveys;

/// <summary>Whoever runs the game may ask something: a page in the settings, and a row that introduces it. Each player is asked
/// once.</summary>
internal static class SurveyRules
{
    private const int DaysToAnswer = 14;

    public static void Add(CommandRules rules)
    {
        // nobody hears whether the page was filled in
        rules.After<SurveyOpenInput>(
            static (player, input) =>
            {
                if (player.Model.Definitions.GetSurveyDefinition(input.SurveyDefinitionId)?.Reward is { } reward)
                    GiftRules.Give(player, reward);
            }
        );
        rules.Afterwards(static player =>
        {
            var definitions = player.Model.Definitions;
            if (
                definitions.GetGameSettingsDefinition(GameSettingsDefinitionConstants.SurveyUrl).Value is not { Length: > 0 } page
                || definitions.Get<SurveyDefinition>().LastOrDefault() is not { } survey
                || !player.IsFirst($"survey {page}")
            )
                return;
            var now = player.Model.ServerTime;
            player.Push(
                "Survey:Generate",
                new SurveyGenerateData(
                    new()
                    {
                        DefinitionId = survey.Id,
                        CreatedAt = now,
                        ExpiredAt = now.AddDays(DaysToAnswer),
                        Link = page,
                    }
                )
            );
        });
    }
}
