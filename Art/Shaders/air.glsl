// The air behind everything: one sheet that only fills what nothing else has covered.
#vertex
out float high;
void vertex() { high = position.y*.5 + .5; gl_Position = vec4(position.xy, .99999, 1.); }

#fragment
in float high;
void fragment() { pixel = vec4(mix(_GAirFoot.rgb, _GAirTop.rgb, high), 1.); }
