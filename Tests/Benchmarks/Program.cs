/*
 * Chooses by the arguments what is measured: the BenchmarkDotNet classes of this assembly, one of
 * three programs that do their own timing, or, without arguments, all of these in turn.
 */
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Diagnosers;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;
using Quarrymoor.Benchmarks.Framework;

// In this process: the budgets need no more, and nothing is built a second time.
var config = DefaultConfig
    .Instance.AddJob(Job.ShortRun.WithToolchain(InProcessEmitToolchain.Instance))
    .AddDiagnoser(MemoryDiagnoser.Default)
    .WithArtifactsPath(Path.Combine(Path.GetTempPath(), "quarrymoor-bench"));
// One word becomes a filter, so `Path` runs whatever matches `*Path*`; several arguments go to
// BenchmarkDotNet unchanged. The three reserved words skip this step.
if (args is not (["drawn"] or ["places"] or ["waits"]))
    BenchmarkSwitcher
        .FromAssembly(typeof(EventBenchmarks).Assembly)
        .Run(
            args is [] ? ["--filter", "*"]
                : args is [var filter] ? ["--filter", $"*{filter}*"]
                : args,
            config
        );
if (args is [] or ["drawn"])
    Quarrymoor.Benchmarks.Engine.DrawnFrames.Run();
if (args is [] or ["places"])
    Quarrymoor.Benchmarks.Engine.PlaceFrames.Run();
if (args is [] or ["waits"])
    Quarrymoor.Benchmarks.Start.Waits.Run();
return 0;
