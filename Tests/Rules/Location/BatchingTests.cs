using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Location.Batching;
using Quarrymoor.World.Location.Objects;
using Xunit;

namespace Quarrymoor.Rules.Location;

public sealed class BatchingTests : IDisposable
{
    private static readonly Material Stone = new("color"),
        Gold = new("color");

    /// <summary>Cells in a row, each below an object of its own.</summary>
    private sealed class Row : Component, ICommonGround
    {
        public List<MeshRenderer> Cells { get; } = [];
        public IEnumerable<MeshRenderer> Surfaces => Cells;
        public IEnumerable<Vector3> Middles => [];
        public bool IsBuilt => true;

        public void Gather() { }

        public void BuildInSlices() { }

        public bool IsSolid(Vector3 place) => false;

        public Footing FootingAt(Vector3 place) => Footing.Stone;
    }

    private readonly HeadlessHost _run = new();
    private readonly Row _row;

    public BatchingTests()
    {
        _row = _run.Host.Create("Ground").Add<Row>();
        for (int x = 0; x < 4; x++)
        {
            var cell = _row.Object.Add($"Cell {x}");
            cell.Transform.LocalPosition = new(x, 0, 0);
            _row.Cells.Add(cell.Add("Ground").Add<MeshRenderer>(r => (r.Mesh, r.Material) = (Mesh.Box("Cell", Vector4.One), Stone)));
        }
    }

    public void Dispose() => _run.Dispose();

    /// <summary>Where on the x axis a cell is drawn, whoever draws it: each has 24 corners.</summary>
    private int[] Drawn() =>
        [
            .. _run
                .Host.Get<Renderers>()
                .All.Where(static r => r.Mesh != null)
                .SelectMany(static r =>
                    r.Mesh!.Vertices.Chunk(24).Select(c => (int)MathF.Round(c.Average(v => r.Transform.PointOut(v.Position).X)))
                )
                .Order(),
        ];

    private BatchCluster Join()
    {
        var batcher = _run.Host.Create("Clusters").Add<SceneMeshBatcher>(b => b.AssetSceneContainerRoot = _row.Object);
        _run.Step(2);
        return Assert.Single(batcher.BatchClusters);
    }

    [Fact]
    public void WhatRestsIsDrawnAsOneAndWhatChangesIsSeenAtOnce()
    {
        var before = Drawn();
        var cluster = Join();
        Assert.Single(_run.Host.Get<Renderers>().All);
        Assert.Equal(before, Drawn());

        foreach (
            var (change, drawnAlone) in new (Action Change, int Alone)[]
            {
                (() => _row.Cells[1].Transform.Parent!.LocalPosition = new(9, 0, 0), 0),
                (() => _row.Cells[2].Material = Gold, 1),
                (() => _row.Cells[3].Object.Parent!.Active = false, 1),
                (() => _row.Cells[3].Object.Parent!.Active = true, 1),
                (() => _row.Cells[0].Object.Parent!.Destroy(), 1),
            }
        )
        {
            change();
            _run.Step();
            Assert.False(cluster.IsBatched);
            var alone = Drawn();
            _run.Run(1.2);
            Assert.True(cluster.IsBatched);
            Assert.Equal(alone, Drawn());
            Assert.Equal(1 + drawnAlone, _run.Host.Get<Renderers>().All.Count);
        }
        Assert.Equal([2, 3, 9], Drawn());
    }

    [Fact]
    public void AClusterShowsItsMeshesOnlyToWhoStandsInItsBox()
    {
        var cluster = Join();
        (cluster.BBoxVolumeOffset, cluster.BBoxDelta) = (new(0, 0, 0), new(4, 2, 1));
        foreach (var (point, inside) in new[] { (new Vector3(4, 2, 1), true), (new(4, 2, 1.01f), false), (Vector3.Zero, true) })
        {
            cluster.ProcessOccludeCluster(point);
            Assert.Equal((inside, inside), (cluster.IsActive, cluster.BatchedMeshFilter!.Object.Active));
        }
        cluster.Batch_ClearMesh();
        Assert.Equal(4, _run.Host.Get<Renderers>().All.Count);
        BatchCluster.BatchMeshes_Procedure([], cluster.BatchedMeshFilter!, "Nothing", staysVisible: false);
        Assert.Equal(("Nothing", 0), (cluster.BatchedMeshFilter!.Mesh!.Name, cluster.BatchedMeshFilter.Mesh.Triangles.Length));
    }
}
