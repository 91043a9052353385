using Quarrymoor.Client.Backend;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Location;
using Xunit;

namespace Quarrymoor.Rules.Actions;

/// <summary>
/// A lift is called back on its way, and what the first call has still to do finds another answer than it would have found.
/// </summary>
public sealed class LiftTests
{
    /// <summary>The game's own way to the backend, with nothing but the scripts of one place at its end.</summary>
    private sealed class Line : IBackendFacade, IRequestSender
    {
        private readonly Stretch _backend = Visit();
        private readonly LocationScripts _scripts;
        private readonly CommandsSender _sender;

        public Line()
        {
            _scripts = new(_backend.Model, _backend.Location, []);
            var clock = new Clock(TimeProvider.System);
            _sender = new("", new BackendTime(clock), clock, static _ => { }, this, null, autoSendSeconds: 0);
        }

        /// <summary>What has not been sent by now never is.</summary>
        public string End()
        {
            _scripts.End();
            return Json.Write(_backend.Location.SessionData);
        }

        public void Send() => _sender.Update();

        public void SendCommand(CommandData commandData, bool sendAsap) => _sender.AddCommand(commandData, sendAsap);

        public void Note(IEventLog happened) => _sender.Note(happened);

        public Task<T> SendDataAsync<T>(string url, object? data, int maxRetryCount)
            where T : ResponseData, new()
        {
            foreach (var command in ((CommandCollection)data!).Commands)
            {
                foreach (var step in command.Events ?? [])
                    Assert.True(_scripts.Follow((Model.Actions.ScriptStep)step), $"{step}");
                var input = (ICommandInputData)command.Parameters!;
                if (input is HeartbeatSender.DummyInputData)
                    continue;
                _backend.Model.Process(input, GameModelContext.CommandProcessorType.Client);
                _scripts.After(input);
            }
            return Task.FromResult(new T { Success = true });
        }

        IRequestSender IBackendFacade.RequestSender => this;

        string IBackendFacade.GetUrl(string url) => "";

        void IBackendFacade.SendAsyncCommand(CommandData commandData) => throw new NotSupportedException();

        void IBackendFacade.SetHeartbeatAutoSendTimeCallback(Func<TimeSpan>? callback) => throw new NotSupportedException();

        Task<T> IRequestSender.SendGetAsync<T>(string url, int maxRetryCount) => throw new NotSupportedException();

        Task<RequestResult> IRequestSender.SendRawAsync(RequestData requestData, int maxRetryCount) => throw new NotSupportedException();
    }

    private static Stretch Visit() => new(["@V.lD"], script: static rows =>
        {
            rows.Tiles.Add(
                new()
                {
                    IdRaw = "top",
                    LocationIdRaw = "stretch",
                    TileTypeRaw = (int)TileTypeEnum.BoolCounter,
                }
            );
            rows.Conditions.Add(
                new()
                {
                    Id = 1,
                    ConditionTypeRaw = "is_bool_counter_enabled",
                    TileIdRaw = "top",
                }
            );
            rows.Conditions.Add(
                new()
                {
                    Id = 2,
                    ConditionTypeRaw = "is_bool_counter_disabled",
                    TileIdRaw = "top",
                }
            );
            foreach (string way in new[] { "Enabled", "Disabled" })
                rows.TileTriggers.Add(
                    new()
                    {
                        Id = way,
                        TileIdRaw = "V1x0",
                        EventRaw = $"LeverWas{way}",
                        SequenceRaw = "serial",
                        ActionsRaw = """["turn", "up", "down", "shut"]""",
                        DelaysRaw = "[0, 0, 0, 0]",
                    }
                );
            rows.Actions.Add(
                new()
                {
                    Id = "turn",
                    NameString = "switch_bool_counter",
                    TileIdRaw = "top",
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "up",
                    NameString = "set_height",
                    TileIdRaw = "l3x0",
                    Height = 150,
                    ConditionId = 1,
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "down",
                    NameString = "set_height",
                    TileIdRaw = "l3x0",
                    ConditionId = 2,
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "shut",
                    NameString = "switch_lock",
                    TileIdRaw = "D4x0",
                }
            );
        });

    /// <summary>The game ends or is killed at each moment after that, and the player never did anything more.</summary>
    [Theory, InlineData(.5f), InlineData(1), InlineData(1.5f)]
    public void BothSidesCountAlikeWheneverTheGameEnds(float calledBack)
    {
        for (float end = 0; end < 3; end += Stretch.Frame)
        {
            var (game, line) = (Visit(), new Line());
            game.Model.InjectNetworkProcessor(new CommandReporter(line));
            void Play(float seconds)
            {
                for (float t = 0; t < seconds; t += Stretch.Frame)
                {
                    game.Run(Stretch.Frame);
                    line.Send();
                }
            }
            game.Tap(1, 0);
            Play(calledBack);
            game.Tap(1, 0);
            Play(end);
            game.QueueManager.Leave();
            Assert.Equal((end, Json.Write(game.Location.SessionData)), (end, line.End()));
        }
    }
}
