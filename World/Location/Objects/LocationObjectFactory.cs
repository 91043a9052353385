using System.Diagnostics;
using Quarrymoor.Engine;
using Quarrymoor.Model.Definitions;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Location.Objects;

/// <summary>
/// Makes what is seen of a thing out of the catalogue. What is asked for comes in its order, a slice in each frame, so that a
/// large location appears without a single frame standing still. Whoever asked gets an answer in every case: the new object, or
/// none when there is none; only a parent that has gone meanwhile is not told.
/// </summary>
public sealed class LocationObjectFactory : IHostPart
{
    /// <summary>As long as a slice may take of a frame of 16 ms.</summary>
    private static readonly TimeSpan Slice = TimeSpan.FromMilliseconds(5);

    private readonly Queue<(
        string Address,
        SceneObject Parent,
        Action<SceneObject?>? OnComplete,
        string? Placeholder,
        bool Silent
    )> _wanted = new();
    private Assets _assets = null!;

    public int Waiting => _wanted.Count;

    public void Attach(Host host)
    {
        _assets = host.Get<Assets>();
        host.On(Phase.Continuations, MakeSlice);
    }

    /// <param name="placeholderIfNotFound">the address of what is shown instead</param>
    /// <param name="silent">a missing thing is worth a warning only</param>
    public void CreateLevelObjectAsync(
        GameDefinitions definitions,
        AssetDefIdVO id,
        SceneObject parent,
        Action<SceneObject?>? onComplete,
        string? placeholderIfNotFound = null,
        bool silent = false
    )
    {
        if (definitions.GetAssetDefinition(id) is { } asset)
        {
            InstantiateAsync(asset.GetAssetAddress(), parent, onComplete, placeholderIfNotFound, silent);
            return;
        }
        Log.Warning($"Asset not found: theme {id.ThemeId}, asset {id.AssetId}", "Catalog");
        onComplete?.Invoke(Placeholder(placeholderIfNotFound, parent));
    }

    public void InstantiateAsync(
        string path,
        SceneObject parent,
        Action<SceneObject?>? onComplete,
        string? placeholderIfNotFound = null,
        bool silent = false
    ) => _wanted.Enqueue((path, parent, onComplete, placeholderIfNotFound, silent));

    /// <summary>At once: for what must be there, such as the player.</summary>
    public SceneObject? Instantiate(string path, SceneObject parent, bool silent = false)
    {
        if (_assets.Find<Template>(path) is not { } template)
        {
            if (silent)
                Log.Warning("Asset not found: " + path, "Catalog");
            else
                Log.Error($"Failed to load asset: {path}", "Catalog");
            return null;
        }
        try
        {
            return template.Build(parent).Object;
        }
        catch (Exception e)
        {
            Log.Error($"Failed to load asset: {path} exception: {e}", "Catalog");
            return null;
        }
    }

    private void MakeSlice()
    {
        long began = Stopwatch.GetTimestamp();
        while (_wanted.TryDequeue(out var next))
        {
            if (!next.Parent.Alive())
                continue;
            var made = Instantiate(next.Address, next.Parent, next.Silent) ?? Placeholder(next.Placeholder, next.Parent);
            try
            {
                next.OnComplete?.Invoke(made);
            }
            catch (Exception e)
            {
                Log.Error($"{next.Parent.Path} could not use {next.Address}: {e}", "Catalog");
            }
            if (Stopwatch.GetElapsedTime(began) > Slice)
                return;
        }
    }

    private SceneObject? Placeholder(string? address, SceneObject parent) => address == null ? null : Instantiate(address, parent);
}
