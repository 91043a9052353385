/*
 * Drives the sending code against scripted partners, so that tries, waits and answers can be
 * counted exactly. Line plays a list of replies to ThornRequestSender, while Waits writes down
 * each pause and ends it at once. Desk sits behind CommandsSender and holds a collection open
 * until the test calls Answer, so commands can be added while an earlier collection is still
 * unanswered. Those tests hook Update to the Tick phase of a HeadlessHost, and nothing is sent
 * unless Run or Step moves it on. One test talks over a loopback socket instead, to get a body
 * that stalls halfway.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Quarrymoor.Client.Backend;
using Quarrymoor.Engine;
using Quarrymoor.Model.Backend;
using Xunit;

namespace Quarrymoor.Rules.Backend;

/// <summary>Tries, waits and collections, without a network.</summary>
public sealed class SendingTests
{
    /// <summary>Every wait is over at once, and written down.</summary>
    private sealed class Waits : TimeProvider
    {
        public List<double> Seconds { get; } = [];

        public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
        {
            // Timers may be created from different threads, and List does not allow adding from
            // two of them at once.
            lock (Seconds)
                Seconds.Add(dueTime.TotalSeconds);
            // Only the due time is cut to zero. The callback still comes from a real system timer,
            // so awaiting code goes on asynchronously as it would after a true wait.
            return System.CreateTimer(callback, state, TimeSpan.Zero, period);
        }
    }

    private sealed class Line(string statuses) : ISendBehaviour
    {
        /// <summary>
        /// Replies are split at spaces, so JSON in the test data must not contain one.
        /// </summary>
        private readonly Queue<string> _statuses = new(statuses.Split(' '));
        public List<string> Tries { get; } = [];

        public Task<RequestResult> SendAsync(RequestData request, CancellationToken token = default)
        {
            Tries.Add($"{request.RequestId} {request.RetryNo}");
            // The last reply is peeked at and not taken, so it repeats for as long as the sender
            // asks: "500" fails forever, while "5000 403" fails once with 5000 and from then on
            // with 403.
            string next = _statuses.Count > 1 ? _statuses.Dequeue() : _statuses.Peek();
            // A number becomes a failure with that status, anything else a successful reply with
            // that text. The word "empty" is needed for an empty body, since the split could not
            // tell one apart in the list.
            return Task.FromResult(
                int.TryParse(next, out int status) ? RequestResult.Fail("no", status) : RequestResult.Ok(next == "empty" ? "" : next)
            );
        }
    }

    /// <summary>
    /// The waits double from half a second and stop after 8, even where eight tries are allowed,
    /// and one wait happens even with zero. A 403 ends the trying. Replies that arrive but cannot
    /// be read are not asked for again, and neither is a readable refusal, whose own code 5 is
    /// passed on.
    /// </summary>
    [Theory]
    [InlineData("500", 0, ".5", 3001)]
    [InlineData("500", 8, ".5 1 2 4 8", 3001)]
    [InlineData("5000 403", 3, ".5", 3001)]
    [InlineData("500 {\"Success\":true}", 3, ".5", 0)]
    [InlineData("empty", 3, "", 3002)]
    [InlineData("null", 3, "", 3002)]
    [InlineData("{\"Success\":false,\"Error\":{\"Code\":5}}", 3, "", 5)]
    [InlineData("{\"Success\":true,\"Data\":{\"Commands\":[{\"Command\":5}]}}", 3, "", 3002)]
    [InlineData("{\"Success\":true,\"Data\":{\"Commands\":[5]}}", 3, "", 3002)]
    [InlineData("{\"AuthenticationToken\":\"0123456789abcdef0123456789abcdef\"", 3, "", 3002)]
    public async Task FailuresAreTriedAgainAndThenAnswered(string statuses, int tries, string waits, long code)
    {
        var time = new Waits();
        var line = new Line(statuses);
        var clock = new Clock(time);
        var answer = await new ThornRequestSender(line, new BackendTime(clock), time).SendGetAsync<CommandResponseData>("x", tries);
        Assert.Equal((code == 0, code), (answer.Success, answer.Error.Code));
        Assert.Equal(waits.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(double.Parse), time.Seconds);
        // Each try must carry the same request id, and the next line wants RetryNo to count 0, 1,
        // 2 without a gap.
        Assert.Single(line.Tries.Select(t => t.Split(' ')[0]).Distinct());
        Assert.Equal(Enumerable.Range(0, line.Tries.Count).Select(i => $"{i}"), line.Tries.Select(t => t.Split(' ')[1]));
        // The reply with the token lacks its closing brace and so cannot be parsed. The error made
        // from it must not quote the token, not even half of it.
        Assert.DoesNotContain("0123456789abcdef", answer.Error.ToString());
    }

    /// <summary>The headers came, the body stands still: nobody waits for that without end.</summary>
    [
        Theory,
        InlineData("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf", TransportCode.TimeOut),
        InlineData("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nhalf", 0)
    ]
    public async Task AnAnswerThatBreaksOffIsAFailure(string answer, int status)
    {
        // Port 0 lets the system pick a free one, which LocalEndpoint then names in the address.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        using var behaviour = new HttpClientSendBehaviour { LongestSilence = TimeSpan.FromSeconds(.2) };
        var asked = behaviour.SendAsync(RequestData.GetBinary($"http://{listener.LocalEndpoint}/"), TestContext.Current.CancellationToken);
        // The connection stays open until the method ends. With 4 of 100 promised bytes sent, the
        // client therefore sees silence and no closed line, and only LongestSilence can end its
        // wait.
        using var line = await listener.AcceptTcpClientAsync(TestContext.Current.CancellationToken);
        await line.GetStream().WriteAsync(Encoding.ASCII.GetBytes(answer), TestContext.Current.CancellationToken);
        var result = await asked;
        Assert.Equal(
            (status, status == 0 ? "half" : null),
            (result.StatusCode, result.Bytes == null ? null : Encoding.ASCII.GetString(result.Bytes))
        );
    }

    /// <summary>Takes collections and answers when the test says so.</summary>
    private sealed class Desk : IRequestSender
    {
        /// <summary>
        /// In order of sending. Each entry keeps the completion source on which its sender is
        /// waiting.
        /// </summary>
        public List<(CommandCollection Collection, TaskCompletionSource<CommandResponseData> Answer)> Sent { get; } = [];
        /// <summary>
        /// Id and number of commands of each collection, so "1:20 2:2" means twenty commands in the
        /// first and two in the second.
        /// </summary>
        public string Numbers => string.Join(' ', Sent.Select(s => $"{s.Collection.Id}:{s.Collection.Commands.Count}"));
        public bool IsBroken { get; set; }

        /// <summary>
        /// Answers the newest collection only, and only once: a second call before another
        /// collection has been sent would throw in SetResult.
        /// </summary>
        public void Answer(bool success, DateTime time = default) => Sent[^1].Answer.SetResult(new() { Success = success, Time = time });

        public async Task<T> SendDataAsync<T>(string url, object? data, int maxRetryCount)
            where T : ResponseData, new()
        {
            // The method is async, so this exception reaches the sender through the returned task
            // and not from the call itself.
            if (IsBroken)
                throw new ArgumentException("This number cannot be written.");
            var answer = new TaskCompletionSource<CommandResponseData>();
            Sent.Add(((CommandCollection)data!, answer));
            // The cast goes through ResponseData because T is not known to be CommandResponseData.
            // With another T it would fail here, after the answer.
            return (T)(ResponseData)await answer.Task;
        }

        public Task<T> SendGetAsync<T>(string url, int maxRetryCount)
            where T : ResponseData, new() => throw new NotSupportedException();

        public Task<RequestResult> SendRawAsync(RequestData requestData, int maxRetryCount) => throw new NotSupportedException();
    }

    [Fact]
    public void CommandsTravelTogetherAndInOrder()
    {
        using var run = new HeadlessHost { ExpectsErrors = true };
        var (desk, time, warned) = (new Desk(), new BackendTime(run.Host.Clock), new List<DateTime>());
        var start = new DateTime(2030, 5, 1, 12, 0, 0, DateTimeKind.Utc);
        time.SyncTime(start);
        var sender = new CommandsSender("x", time, run.Host.Clock, _ => { }, desk, warned.Add);
        run.Host.On(Phase.Tick, sender.Update);
        void Add(int count, bool asap = false)
        {
            for (int i = 0; i < count; i++)
                sender.AddCommand(new CommandData { Command = "A:B" }, asap);
        }

        run.Run(3.1);
        Assert.Empty(desk.Sent); // nothing to say
        Add(20);
        run.Run(3.1);
        Assert.Equal("1:20", desk.Numbers);
        // Collection 1 has no answer yet, so neither of these two may leave, however long the run
        // lasts. After 14 seconds nobody is warned, after 17 exactly one warning has come.
        Add(1);
        Add(1, asap: true); // waits for the answer, then goes at once
        run.Run(14);
        Assert.Empty(warned);
        run.Run(3);
        Assert.Single(warned);
        Assert.True(sender.IsLostConnectionWarningSet);
        desk.Answer(true, time.GetTime());
        run.Step(3);
        Assert.Equal("1:20 2:2", desk.Numbers);
        // The second command was added while collection 1 with its 20 commands was still open, and
        // its debug note holds the same two numbers.
        Assert.Equal("1-20", desk.Sent[1].Collection.Commands[1].Debug!.CollectionsInQueueIds);
        Assert.False(sender.IsLostConnectionWarningSet);
        // Collection 2 is still open here. Once it is answered the 21 go within three frames,
        // without the single command added after them.
        Add(21); // too many for one, so they do not wait for the next
        Add(1);
        desk.Answer(true, time.GetTime());
        run.Step(3);
        Assert.Equal("1:20 2:2 3:21", desk.Numbers);
        // A refusal stops the sender for good: the one command still left is not sent in the ten
        // seconds that follow.
        desk.Answer(false);
        run.Run(10);
        Assert.Equal((true, "1:20 2:2 3:21"), (sender.IsStopped, desk.Numbers));
    }

    /// <summary>A backend in the same program gets what there is with the next frame, but never two collections at once.</summary>
    [Fact]
    public void WithoutAWaitEachFrameSendsWhatThereIs()
    {
        using var run = new HeadlessHost();
        var (desk, time) = (new Desk(), new BackendTime(run.Host.Clock));
        var sender = new CommandsSender("x", time, run.Host.Clock, static _ => { }, desk, null, autoSendSeconds: 0);
        run.Host.On(Phase.Tick, sender.Update);
        void Add(int count)
        {
            for (int i = 0; i < count; i++)
                sender.AddCommand(new CommandData { Command = "A:B" }, sendAsap: false);
        }

        Add(1);
        run.Step();
        Assert.Equal("1:1", desk.Numbers);
        Add(1);
        run.Step();
        // Two commands from two different frames have gathered behind the open collection. After
        // the answer they leave as one, hence "2:2".
        Add(1);
        run.Step();
        Assert.Equal("1:1", desk.Numbers);
        desk.Answer(true, time.GetTime());
        run.Step(2);
        Assert.Equal("1:1 2:2", desk.Numbers);
    }

    [Fact]
    public void ACommandThatCannotBeWrittenEndsTheGameInsteadOfBlockingItUnseen()
    {
        using var run = new HeadlessHost { ExpectsErrors = true };
        var told = new List<long>();
        var sender = new CommandsSender(
            "x",
            new BackendTime(run.Host.Clock),
            run.Host.Clock,
            a => told.Add(a.Error.Code),
            new Desk { IsBroken = true },
            null
        );
        run.Host.On(Phase.Tick, sender.Update);
        sender.AddCommand(new CommandData { Command = "A:B" }, sendAsap: false);
        run.Run(10);
        // Exactly one entry: the failure is reported once and not again with each further frame.
        Assert.Equal([ThornRequestSender.RequestFailed], told);
        Assert.True(sender.IsStopped);
    }

    [Fact]
    public void TheBackendsClockNeverRunsBackwards()
    {
        using var run = new HeadlessHost();
        var time = new BackendTime(run.Host.Clock);
        var noon = new DateTime(2030, 5, 1, 12, 0, 0, DateTimeKind.Utc);
        double Now() => Math.Round((time.GetTime() - noon).TotalSeconds, 3);
        time.SyncTime(noon);
        run.Run(3);
        Assert.Equal(3, Now());
        // The backend now says 12:00:01 while this clock shows 12:00:03. It keeps its 3 and goes
        // on, so a second later it reads 4, and CorrectionDelta holds the 2 seconds it is ahead.
        time.SyncTime(noon.AddSeconds(1));
        run.Run(1);
        Assert.Equal((4, 2), (Now(), (int)Math.Round(time.CorrectionDelta)));
        // A time that lies ahead is taken over at once, with no gradual catching up.
        time.SyncTime(noon.AddSeconds(30));
        Assert.Equal(30, Now());
    }
}
